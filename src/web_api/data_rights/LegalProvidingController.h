/*
 * Holds the privacy state between the login's answer and the screens that ask for it.
 * InitializeLegalData writes the site address and the GDPR state, and the getters read them when
 * called, so a page asked for too early is built on an empty site address.
 */
#pragma once
#include <memory>

#include "shell/locator/IServiceLocator.h"
#include "shell/utils/Constants.h"
#include "web_api/data_rights/ILegalDataProvider.h"

namespace Tessaro {

struct IOptimizationService;
struct IVantorPackageProvider;
class KovelaDeviceInfo;
struct VantorModel;

class LegalProvidingController : public ILegalDataProvider, public engine::TaskOwner {
public:
    explicit LegalProvidingController(IServiceLocator& locator);

    Tessaro::GdprState GdprState() const override { return _gdprState; }
    void InitializeLegalData(const LegalData& data) override;
    std::string GetGdprToBeDeletedUrl() const override { return Page(Constants::ToBeDeletedUrl); }
    std::string GetDataRequestUrl() const override { return Page(Constants::DataReqUrl); }
    CcpaState GetCcpaState() const override;
    engine::Task<std::string> GetAccountDeleteUrl() override;
    engine::Task<std::string> GetCcpaUrl() override;

private:
    std::string Page(const char* pattern) const;
    // Gives an empty string without a PIN. `furtherQuery` is appended as it stands, so it must be
    // empty or start with "&", with its values already encoded.
    engine::Task<std::string> PageWithPin(std::string page, std::string furtherQuery);

    const std::shared_ptr<IVantorPackageProvider> _kit;
    const std::shared_ptr<VantorModel> _vantorModel;
    const std::shared_ptr<KovelaDeviceInfo> _deviceInfo;
    const std::shared_ptr<IOptimizationService> _optimizationService;
    std::string _privacySiteUrl;    // ends with "/"
    // Stays None until InitializeLegalData has run.
    Tessaro::GdprState _gdprState = Tessaro::GdprState::None;
};

}    // namespace Tessaro
