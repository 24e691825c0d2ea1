#include "store/promotions/PromotionPopupManager.h"

#include "ads/game/AdScreens.h"
#include "ads/game/AdmobModel.h"
#include "analytics/game/ILocalTrackingService.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "lobby/LobbyScreens.h"
#include "sdk_services/game/IOptimizationService.h"
#include "server_link/models/UserModel.h"
#include "shell/logging/Logger.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

PromotionPopupManager::PromotionPopupManager(IServiceLocator& locator, IContext* context)
    : _context(context)
    , _watchAd(locator.Require<WatchAdVaroModel>())
    , _invite(locator.Require<InviteVaroModel>())
    , _shownPopups(locator.Require<ShownPopupList>())
    , _grants(locator.Require<AdmobModelList>())
    , _optimizationService(locator.Require<IOptimizationService>())
    , _localTrackingService(locator.Require<ILocalTrackingService>())
    , _prefs(locator.Require<IPrefs>())
    , _userModel(locator.Require<UserModel>()) {
    _onAssignmentsReady = _optimizationService->OnAssignmentsReady.Subscribe([this] {
        _watchAd->IsInitialized = _invite->IsInitialized = false;
        CreateModels();
    });
    _onListUpdated = _grants->OnListUpdated.Subscribe([this](bool) {
        if (_grants->GetAdmobModel()) ShowPopup(PopupType::WatchAd, PopupSource::MainMenu);
    });
    CreateModels();
}

void PromotionPopupManager::CreateModels() {
    CreateModel(*_invite, Constants::Optimization::InvitePopUpExperiment, InviteVaroModel::Keys);
    CreateModel(*_watchAd, Constants::Optimization::WatchAdPopupExperiment, WatchAdVaroModel::Keys);
}

void PromotionPopupManager::CreateModel(PromotionVaroModel& model, const char* experiment,
                                        const PromotionKeys& keys) const {
    if (std::exchange(model.IsInitialized, true)) return;
    const auto variables = _optimizationService->GetVariablesForExperiment(experiment);
    if (!variables || variables->empty()) return;

    // A missing or non-boolean variable allows nothing.
    const auto allows = [&](const char* name) {
        const auto variable = variables->find(name);
        return variable != variables->end() && engine::ToLower(variable->second) == "true";
    };
    const auto key = [&](const char* format) { return engine::Format(format, _userModel->UserId); };
    const auto lastShown = _prefs->GetData<engine::DateTime>(key(keys.LastShown));
    const bool wasToday = lastShown.Day() == engine::clock.LocalNow().Day();
    const auto count = [&](const char* format) { return wasToday ? _prefs->GetInt(key(format)) : 0; };
    model.SetExperiment({.IsMainMenu = allows("ShowOnMainMenu"),
                         .IsAfterGame = allows("ShowAfterGame"),
                         .IsNotEnough = allows("ShowNotEnough"),
                         .LastShowTime = lastShown,
                         .LastClickTime = _prefs->GetData<engine::DateTime>(key(keys.LastClick)),
                         .PopupShowCountForMainMenu = count(keys.MainMenuCount),
                         .PopupShowCountForAfterGame = count(keys.AfterGameCount),
                         .PopupShowCountForNotEnoughChip = count(keys.NotEnoughChipCount)});
}

void PromotionPopupManager::OnNotEnoughChip() {
    DecideToShowPopup(_watchAd->IsNotEnough, _invite->IsNotEnough, PopupSource::NotEnoughChip);
}

void PromotionPopupManager::OnMainMenuOpened() {
    DecideToShowPopup(_watchAd->IsMainMenu, _invite->IsMainMenu, PopupSource::MainMenu);
}

void PromotionPopupManager::OnAfterGame() {
    DecideToShowPopup(_watchAd->IsAfterGame, _invite->IsAfterGame, PopupSource::AfterGame);
}

void PromotionPopupManager::DecideToShowPopup(bool isWatchAdAvailable, bool isInviteAvailable, PopupSource source) {
    using enum PopupType;
    Logger::Info("PromotionPopupManager will try showing popup with source {0}", engine::EnumName(source));
    if (isWatchAdAvailable != isInviteAvailable) ShowPopup(isWatchAdAvailable ? WatchAd : Invite, source);
    if (!isWatchAdAvailable || !isInviteAvailable) return;
    const PopupType next = _shownPopups->GetNextPopupTypeToShow();
    if (ShowPopup(next, source)) return;
    Logger::Info("PromotionPopupManager tried to show {0} but failed. Will try showing other type",
                 engine::EnumName(next));
    ShowPopup(next == WatchAd ? Invite : WatchAd, source);
}

template <class Controller> bool PromotionPopupManager::Open(PromotionVaroModel& model, PopupSource source) const {
    model.Source = source;
    _context->Open<Controller>();
    return _context->IsOpen<Controller>();
}

bool PromotionPopupManager::ShowPopup(PopupType type, PopupSource source) {
    if (_localTrackingService->GetActivePath(1) != "lobby") {
        Logger::Info("[PromotionPopup] OnIdle but other window is open on top!");
        return false;
    }
    Logger::Info("PromotionPopupManager will show popup {0} with source {1}", engine::EnumName(type),
                 engine::EnumName(source));
    // One popup is enough, even if it still waits for its turn. It keeps the source that opened it.
    if (_context->IsOpen<IWatchAdPopupController>() || _context->IsOpen<IInvitePopUpController>()) return true;
    const bool isWatchAd = type == PopupType::WatchAd;
    const bool isOpen =
        isWatchAd ? Open<IWatchAdPopupController>(*_watchAd, source) : Open<IInvitePopUpController>(*_invite, source);
    if (isOpen) _shownPopups->LastShownPopups.push_back(type);
    return isOpen;
}

void PromotionPopupManager::Dispose() {
    Logger::Info("PromotionPopupManager disposed");
    _onAssignmentsReady.Cancel();
    _onListUpdated.Cancel();
}

}    // namespace Tessaro
