/*
 * Drives the SDK from its creation to an open wall. OnTapJoyObjectCreated makes the SDK object and
 * subscribes to its notifications, and Connect then opens the connection or, if there is one, goes
 * straight to sending the player's id. Success is announced to listeners only once the SDK has
 * accepted that id. ShowContent opens content that is ready, or requests it and leaves the opening
 * to the ContentReady handler. The name of the awaited placement links the two, and the stored
 * callbacks carry the outcome back to the caller.
 */
#include "ads/game/offer_wall/TapJoyLog.h"
#include "ads/game/offer_wall/TapJoyService.h"
#include "engine/assets/deployment.h"
#include "web_api/kit/IVantorPackageProvider.h"

namespace Tessaro {

void TapJoyService::OnTapJoyObjectCreated() {
    LogTapJoy(__func__, "SDK object has created.");
    // A second call must not get further: it would replace the SDK object and subscribe the
    // handlers twice.
    if (_sdk || !TapJoySdk::IsPresent()) return;
    TapJoySdk::Notifications& on = _sdk.emplace().On();
    _subscriptions.Add(on.ConnectSuccess, [this] { OnConnectSuccess(); });
    _subscriptions.Add(on.ConnectFailure, [this] { OnConnectFailure(); });
    _subscriptions.Add(on.SetUserIdSuccess, [this] {
        // The notification names no id, so the one sent last is taken as accepted. It is stored
        // before the event, so a listener that calls IsConnected already sees it.
        _acceptedUserId = _sentUserId;
        OnConnectionSuccess.Raise();
    });
    _subscriptions.Add(on.SetUserIdFailure, [](const std::string&) {
        LogTapJoyError("OnSetUserIdFailure", "Can not set user id to Tapjoy.");
    });
    _subscriptions.Add(on.ContentReady, [this](const TapJoySdk::Placement& placement) {
        const std::string name = placement.Name();
        LogTapJoy("OnContentReady", "{0} is ready", name);
        if (name != _awaitedPlacement) return;    // no longer awaited: the next press shows it
        // Cleared before showing, so a repeated ready notification for the same request doesn't
        // open the wall again.
        _awaitedPlacement.clear();
        placement.ShowContent();
    });
    _subscriptions.Add(on.ContentShown, [this](const TapJoySdk::Placement& placement) {
        LogTapJoy("OnContentShow", "{0} was shown", placement.Name());
        ReportShown(true, TapJoyStatusCode::Success);
    });
    _subscriptions.Add(on.ContentDismissed, [this](const TapJoySdk::Placement& placement) {
        LogTapJoy("OnContentDismiss", "{0} was dismissed", placement.Name());
        ReportDismissed();
    });
}

// The rewards go to the id that the SDK holds, so a wall must not open under none, or under an earlier player's.
bool TapJoyService::IsConnected() const {
    // An empty optional equals no string, so this stays false until an id has been accepted. It
    // turns false again when another player signs in, until Connect has sent the new id.
    return _sdk && _sdk->IsConnected() && _acceptedUserId == _packageProvider->Kesh().ToString();
}

void TapJoyService::Connect() {
    if (!_isObjectInitialized || !_sdk) return LogTapJoyError(__func__, "SDK object is not ready.");
    LogTapJoy(__func__, "Connecting TapJoy.");
    _hasConnectionFailed = false;
    if (_sdk->IsConnected()) OnConnectSuccess();    // only the id is missing
    else _sdk->Connect(engine::DeploymentValue("TapJoySdkKey"));
}

void TapJoyService::OnConnectSuccess() {
    _hasConnectionFailed = false;
    // Placements belong to the connection, not to the player, so a later pass for another id keeps
    // them.
    if (_placements.empty())
        for (const PlacementType type : {PlacementType::DiamondOfferWall, PlacementType::ChipsOfferWall})
            _placements.emplace(type, _sdk->CreatePlacement(engine::EnumName(type)));
    _sentUserId = _packageProvider->Kesh().ToString();
    _sdk->SetUserId(_sentUserId);
    LogTapJoy(__func__, "Connected to TapjoyService and Id set.");
}

void TapJoyService::OnConnectFailure() {
    // The exchange returns the old flag, so a run of failures raises the event once. Connect and a
    // successful connection arm it again.
    if (std::exchange(_hasConnectionFailed, true))
        return LogTapJoyError(__func__, "already invoked OnConnectionFailure");
    LogTapJoyError(__func__, "Couldn't connect to TapJoy Service.");
    OnConnectionFailed.Raise();
}

void TapJoyService::ShowContent(PlacementType placementType, ContentShown onContentShown,
                                ContentDismissed onContentDismissed) {
    LogTapJoy(__func__, "Try showing offer wall...");
    _onContentShown = std::move(onContentShown);
    _onContentDismissed = std::move(onContentDismissed);
    // Drops the previous press: if its content becomes ready later, it no longer opens over the
    // new choice.
    _awaitedPlacement.clear();
    const std::string name = engine::EnumName(placementType);
    const auto placement = _placements.find(placementType);
    if (!_isObjectInitialized) {
        LogTapJoy(__func__, "SDK object is not initialized");
        ReportShown(false, TapJoyStatusCode::ObjectNotInitialized);
        ReportDismissed();
    } else if (placement == _placements.end()) {
        LogTapJoy(__func__, "Placement not found: {0}", name);
        ReportShown(false, TapJoyStatusCode::PlacementNotFound);
        ReportDismissed();
    } else if (!IsConnected()) {
        LogTapJoy(__func__, "must be connected before you can show the content.");
        ReportShown(false, TapJoyStatusCode::NotConnected);
    } else if (placement->second.IsContentReady()) {
        LogTapJoy(__func__, "showing {0} content.", name);
        placement->second.ShowContent();
    } else {
        LogTapJoy(__func__, "requesting content: placementType: {0}.", name);
        // Set before the request, as the ContentReady handler compares names. A failed request
        // brings no answer, so the name stays until WithdrawContent or the next ShowContent clears
        // it.
        _awaitedPlacement = name;
        placement->second.RequestContent();
    }
}

// ReportShown and ReportDismissed call a copy, since a callback may ask for another wall.
void TapJoyService::ReportShown(bool shown, int statusCode) const {
    // An empty callback is skipped. The stored one is kept after the call, until the next
    // ShowContent replaces it.
    if (const ContentShown callback = _onContentShown) callback(shown, statusCode);
}

void TapJoyService::ReportDismissed() const {
    if (const ContentDismissed callback = _onContentDismissed) callback();
}

}    // namespace Tessaro
