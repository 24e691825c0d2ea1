#include "lobby/notifications/MobileRemoteNotificationService.h"

#include "engine/base/format.h"
#include "engine/base/number_text.h"
#include "lobby/deep_links/IDeepLinkService.h"
#include "server_link/models/UserModel.h"
#include "shell/events/IApplicationEventHandler.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"
#include "web_api/models/UserBannedData.h"

namespace Tessaro {

namespace {

constexpr char StatusTag[] = "status";

NotificationPermissionStatus StatusOf(engine::PushPermission permission) {
    using enum engine::PushPermission;
    if (permission == Denied) return NotificationPermissionStatus::Denied;
    if (permission == Authorized || permission == Provisional || permission == Ephemeral)
        return NotificationPermissionStatus::Authorized;
    return NotificationPermissionStatus::NotDetermined;
}

NotificationPermissionStatus StatusOf(const engine::PushSubscription& subscription) {
    using enum NotificationPermissionStatus;
    if (subscription.isDisabled) return Denied;
    return subscription.isSubscribed ? Authorized : NotDetermined;
}

const char* BanTagOf(BanType type) {
    if (type == BanType::Chat) return "Chat";
    return type == BanType::Temporary ? "Temporary" : "Permanent";
}

void LogPermissionChange(engine::PushPermission current, engine::PushPermission previous) {
    Logger::Info(
        "[RemoteNotificationService]::OneSignalPromptForPushNotificationsResponse => current: {0}, previous: {1}",
        engine::EnumName(current), engine::EnumName(previous));
}

}    // namespace

MobileRemoteNotificationService::MobileRemoteNotificationService(IServiceLocator& locator)
    : _locator(locator.weak_from_this()), _userModel(locator.Require<UserModel>()) {
    Logger::Info("[RemoteNotificationService]::Initialize");
    _push->Initialize(Constants::OneSignalAppId());
    _push->SetOpensAddressesInside(false);
    _onOpened = _push->Opened.Subscribe(std::bind_front(&MobileRemoteNotificationService::OnNotificationOpened, this));
    _push->ShouldShow = [](const engine::PushNotification& notification) { return notification.id != "silent_notif"; };
    _onPermissionChanged = _push->PermissionChanged.Subscribe(LogPermissionChange);
    _push->ClearTray();
    if (GetPermissionStatus() == NotificationPermissionStatus::Authorized) PromptForPermission(nullptr);

    _onPause = locator.Require<IApplicationEventHandler>()->ApplicationPause.Subscribe([this](bool isPaused) {
        if (!isPaused) SendTags();
    });
    _onBan = locator.Require<UserBannedData>()->OnBanDataReceived.Subscribe(
        [this](BanType type, const std::string&) { _push->SendTags({{StatusTag, BanTagOf(type)}}); });
}

NotificationPermissionStatus MobileRemoteNotificationService::GetPermissionStatus() const {
    const engine::PushPermission permission = _push->Permission();
    const std::optional<engine::PushSubscription> subscription = _push->Subscription();
    const auto flag = [&](bool engine::PushSubscription::* member) {
        return subscription ? engine::Format("{0}", *subscription.*member) : "";
    };
    Logger::Info("[RemoteNotificationService]::GetPermissionStatus: "
                 "Results; NotificationPermission: {0}, PushSubscriptionState: {1}\n"
                 "Raws; NotificationPermission: {2}, PushSubscriptionState: disabled: {3}, subscribed: {4}",
                 engine::EnumName(StatusOf(permission)),
                 engine::EnumName(StatusOf(subscription.value_or(engine::PushSubscription()))),
                 engine::EnumName(permission), flag(&engine::PushSubscription::isDisabled),
                 flag(&engine::PushSubscription::isSubscribed));
    return StatusOf(permission);
}

void MobileRemoteNotificationService::PromptForPermission(std::function<void(bool)> onUserResponse) {
    Logger::Info("[RemoteNotificationService]::PromptForPermission");
    engine::ReportIfFails(Prompt(std::move(onUserResponse)));
}

engine::Task<> MobileRemoteNotificationService::Prompt(std::function<void(bool)> onUserResponse) {
    const engine::PushPermission permission = co_await _push->AskPermission();
    Logger::Info("[RemoteNotificationService]::PromptForPermission => {0}", engine::EnumName(permission));
    if (onUserResponse) onUserResponse(permission == engine::PushPermission::Authorized);
}

std::string MobileRemoteNotificationService::GetUserId() const {
    return _push->Subscription().value_or(engine::PushSubscription()).userId;
}

std::string MobileRemoteNotificationService::GetDeviceToken() const {
    return _push->Subscription().value_or(engine::PushSubscription()).token;
}

void MobileRemoteNotificationService::SendTags() {
    if (_userModel->UserId.empty() || _userModel->Level <= 0) return;
    _push->DeleteTag("user_id");
    _push->SendTags({{StatusTag, "0"}});
}

void MobileRemoteNotificationService::OnNotificationOpened(const engine::PushNotification& notification,
                                                           const std::string& actionType) {
    Logger::Info("[RemoteNotificationService]::OneSignalHandleNotificationOpened => {0}", actionType);
    constexpr const char* keyName = Constants::DeepLink::DeepLinkUrlSchemeNotificationKey;
    const engine::Value* key = notification.data.Find(keyName);
    std::int32_t code = 0;
    if (!key || !key->Text() || !engine::TryParseNumber(*key->Text(), engine::NumberStyle::Whole, code)) return;
    if (const auto locator = _locator.lock())
        locator->Require<IDeepLinkService>()->SetDeeplink(
            engine::Format("orlith-tessaro://{0}?code={1}", keyName, code));
}

}    // namespace Tessaro
