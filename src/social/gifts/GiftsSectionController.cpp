#include "social/gifts/GiftsSectionController.h"

#include "analytics/game/ILocalTrackingService.h"
#include "analytics/game/ITrackService.h"
#include "engine/input/input.h"
#include "engine/ui/rectangle.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "shell/utils/Util.h"
#include "social/gifts/IGiftInfoProvider.h"
#include "social/gifts/IGiftSpriteProvider.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/InfoBarModel.h"

namespace Tessaro {

static std::string NameOfCategory(GiftCategory category) {
    switch (category) {
        case GiftCategory::FoodDrinks: return "FoodDrinks";
        case GiftCategory::Smoking: return "Smoking";
        case GiftCategory::Fun: return "Fun";
        case GiftCategory::Flirt: return "Flirt";
        case GiftCategory::Permanent: return "Permanent";
        case GiftCategory::Emotions: return "Emotions";
        case GiftCategory::Ramazan: return "Ramazan";
        case GiftCategory::Winter: return "Winter";
    }
    return std::to_string(static_cast<int>(category));
}

GiftsSectionController::GiftsSectionController(IServiceLocator& locator, engine::Ref<GiftSectionView> view)
    : _view(std::move(view))
    , _giftInfoProvider(locator.Require<IGiftInfoProvider>())
    , _giftSpriteProvider(locator.Require<IGiftSpriteProvider>())
    , _userModel(locator.Require<UserModel>())
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _infoBarModel(locator.Require<InfoBarModel>())
    , _trackService(locator.Require<ITrackService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _requestService(locator.Require<IRequestService>())
    , _onGiftSent(
          _activeGameModel->OnGiftSent.Subscribe([this](const TablePlayerPtr& sender, const TablePlayerPtr& receiver,
                                                        const std::string&) { OnGiftSent(sender, *receiver); }))
    , _onGiftSentError(_activeGameModel->OnGiftSentError.Subscribe([this] { _isSending = false; })) {}

void GiftsSectionController::Show(const UserProfile& profile) {
    _currentUserId = profile.Uid;
    _isSending = false;
    if (!_view->HasCells()) return engine::ReportIfFails(CreateCells());
    _view->RefreshCells(Conditions());
    LetPlayerLook();
}

// A gift lies where the button was that opened the profile. The second half of a slow double press would buy it, and so
// would the next click of a pointer that clicks by resting, as a head mouse does.
void GiftsSectionController::LetPlayerLook() {
    constexpr double longestRest = 3;    // seconds
    GiveTimeToLook(_view->GetNode(), ButtonBase::LongestDoublePress);
    if (engine::input.IsFinger() || !_view->IsActive()) return;
    engine::Rectangle::Of(_view->GetNode()).LayoutNow();    // the gifts may be new
    for (ButtonBase* gift : _view->GetNode().GetAllInChildren<ButtonBase>())
        if (engine::Rectangle::Of(gift->GetNode()).ContainsScreenPoint(engine::input.Position()))
            gift->GiveTimeToLook(longestRest);
}

engine::Task<> GiftsSectionController::CreateCells() {
    const std::vector<Gift> gifts = co_await _giftInfoProvider->GetGifts();
    const auto atlas = co_await _giftSpriteProvider->GetSpriteAtlas();
    const auto themeAtlas = co_await _giftSpriteProvider->GetThemeSpriteAtlas();
    if (!_view || _view->HasCells()) co_return;    // a second showing meanwhile has made them
    _view->SetListener(this);
    _view->CreateCells(gifts, {atlas.get(), themeAtlas.get()}, Conditions());
    LetPlayerLook();
}

GiftConditions GiftsSectionController::Conditions() const {
    const TablePlayerPtr player = _activeGameModel->GetPlayerFromUserId(_currentUserId);
    return {.Bet = _activeGameModel->AmISpectator() ? 0 : _activeGameModel->GameCost,
            .MyChips = _userModel->Chips,
            .CurrentGift = player ? player->CurrentGift : nullptr,
            .IsMe = _userModel->IsMe(_currentUserId)};
}

void GiftsSectionController::OnGiftSectionEnabled() {
    if (const GiftConditions conditions = Conditions(); conditions.HasProtectedGift()) {
        _infoBarModel->AddMessage(Util::Localized("permanent_gift_alert"));
        if (conditions.MyChips < conditions.CurrentGift->Price)
            _infoBarModel->AddMessage(Util::Localized("gift_alert_not_enough"));
    }
    _trackService->Track({.Counter = "click",
                          .Kingdom = _localTrackingService->GetParentPath(),
                          .Phylum = "gift",
                          .Class = "click",
                          .Family = _activeGameModel->Source(),
                          .Genus = _userModel->Genus()});
}

void GiftsSectionController::OnGiftSelected(int giftId) {
    if (!std::exchange(_isSending, true)) _requestService->SendGift({_currentUserId}, giftId);
}

void GiftsSectionController::OnGiftSent(const TablePlayerPtr& sender, const TablePlayer& receiver) {
    if (sender && _userModel->IsMe(sender->UserId)) {
        _isSending = false;
        TrackUse(receiver);
    }
    if (receiver.UserId == _currentUserId) _view->RefreshCells(Conditions());
}

void GiftsSectionController::TrackUse(const TablePlayer& receiver) const {
    AnalyticsEvent use{.Counter = "gift",
                       .Kingdom = "use",
                       .Phylum = _activeGameModel->Source(),
                       .Class = std::nullopt,
                       .Family = std::to_string(receiver.UserId),
                       .Genus = _userModel->Genus(),
                       .Attribute = "chip:"};
    if (const auto& gift = receiver.CurrentGift) {
        use.Class = NameOfCategory(gift->Category);
        *use.Attribute += std::to_string(gift->Price);
    }
    _trackService->Track(use);
}

void GiftsSectionController::Dispose() {
    _onGiftSent.Cancel();
    _onGiftSentError.Cancel();
}

}    // namespace Tessaro
