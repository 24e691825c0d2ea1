#pragma once
#include <cstdint>
#include <memory>

#include "social/gifts/GiftSectionView.h"
#include "social/profile/IUserProfileSectionController.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

class ActiveGameModel;
struct IGiftInfoProvider;
struct IGiftSpriteProvider;
struct ILocalTrackingService;
class InfoBarModel;
struct IRequestService;
struct ITrackService;
class UserModel;

// The profile's section in which a gift is chosen for the shown player. Only at a table.
class GiftsSectionController : public IUserProfileSectionController,
                               public IGiftSectionListener,
                               public engine::TaskOwner,
                               public std::enable_shared_from_this<GiftsSectionController> {
public:
    GiftsSectionController(IServiceLocator& locator, engine::Ref<GiftSectionView> view);

    void Show(const UserProfile& profile) override;
    void Dispose() override;
    void OnGiftSelected(int giftId) override;
    void OnGiftSectionEnabled() override;

private:
    engine::Task<> CreateCells();
    void LetPlayerLook();
    GiftConditions Conditions() const;
    void OnGiftSent(const TablePlayerPtr& sender, const TablePlayer& receiver);
    void TrackUse(const TablePlayer& receiver) const;

    const engine::Ref<GiftSectionView> _view;
    const std::shared_ptr<IGiftInfoProvider> _giftInfoProvider;
    const std::shared_ptr<IGiftSpriteProvider> _giftSpriteProvider;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<InfoBarModel> _infoBarModel;
    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<ILocalTrackingService> _localTrackingService;
    const std::shared_ptr<IRequestService> _requestService;
    std::int64_t _currentUserId = 0;
    bool _isSending = false;    // a second press before the answer would be charged too
    engine::Subscription _onGiftSent, _onGiftSentError;
};

}    // namespace Tessaro
