/*
 * Declares the service that remembers the promoted sister game between an assignment and the next
 * Clear. The getters only report the stored state, so they have nothing to offer until
 * ProcessAssignment has run.
 */
#pragma once
#include <memory>

#include "sdk_services/game/ICrossPromoService.h"
#include "sdk_services/game/IOptimizationService.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class KovelaDeviceInfo;

class CrossPromoService : public ICrossPromoService, public IClearable {
public:
    explicit CrossPromoService(IServiceLocator& serviceLocator);

    CrossPromoType CrossPromo() const override { return _crossPromo; }
    // An empty optional also differs from "", so it is the test for None that covers the time
    // before an assignment.
    bool IsCrossPromoAvailable() const override { return _crossPromo != CrossPromoType::None && _trackPhylum != ""; }
    std::optional<std::string> TrackFamily() const override { return _trackFamily; }
    std::optional<std::string> TrackPhylum() const override { return _trackPhylum; }
    void ProcessAssignment() override;
    std::string GetUrl() const override;
    void Clear() override {
        _crossPromo = CrossPromoType::None;
        _trackFamily = _trackPhylum = std::nullopt;
    }

private:
    const std::shared_ptr<IOptimizationService> _optimizationService;
    const std::shared_ptr<KovelaDeviceInfo> _kovelaDeviceInfo;
    CrossPromoType _crossPromo = CrossPromoType::None;
    // Null before an assignment and after Clear.
    std::optional<std::string> _trackFamily, _trackPhylum;
};

}    // namespace Tessaro
