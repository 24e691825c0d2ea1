#include "social/friends/FriendsCellEntry.h"

#include <utility>

#include "engine/scene/fields.h"
#include "engine/texts/texts.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void FriendsCellEntry::Tint::Describe(engine::Fields& fields) {
    fields.Link("graphic", graphic);
    fields.Value("onDark", onDark);
    fields.Value("onBright", onBright);
}

void FriendsCellEntry::Describe(engine::Fields& fields) {
    CellBaseView::Describe(fields);
    fields.Link("nameText", nameText);
    fields.Link("lastSeenText", lastSeenText);
    fields.Link("playing", playing);
    fields.Link("online", online);
    fields.Link("offline", offline);
    fields.Link("joinButton", joinButton);
    fields.Link("removeBadge", removeBadge);
    fields.Link("backgroundButton", backgroundButton);
    fields.Link("picture", picture);
    fields.Records("tints", tints);
    fields.Operation("OnJoinPressed", this, &FriendsCellEntry::OnJoinPressed);
    fields.Operation("OnDetailPressed", this, &FriendsCellEntry::OnDetailPressed);
    fields.Operation("OnRemovePressed", this, &FriendsCellEntry::OnRemovePressed);
}

void FriendsCellEntry::Fill(const FriendInfoModel& friendInfo, int index, engine::Ref<IFriendsListener> listener) {
    const bool couldJoin = joinButton->IsActive(), isSame = std::exchange(_shown, friendInfo.Uid) == friendInfo.Uid;
    _friend = friendInfo;
    _listener = std::move(listener);
    _onLanguageChanged = engine::texts.LanguageChanged.Subscribe([this] {
        if (_friend) ShowStatus(*_friend);
    });
    nameText->SetText(Util::NameFormat(friendInfo.Name));
    chipText->SetText(Util::ChipFormat(friendInfo.Chips));
    levelText->SetText(std::to_string(friendInfo.Level));
    removeBadge->SetActive(!friendInfo.FType);
    ShowPlayerPicture(*picture, friendInfo.Uid, friendInfo.FacebookImageUrl);
    ShowStatus(friendInfo);
    if (isSame && !couldJoin) Tessaro::GiveTimeToLook(*joinButton);    // a press at once was meant for the profile
    _everySecond = {1, [this] { ShowLastSeen(); }, /*repeats=*/true};

    UpdateLoyaltyType(index, friendInfo.LoyaltyType, friendInfo.IsLoyaltyVisible);
    const bool isMember = friendInfo.LoyaltyType == LoyaltyType::Elite || friendInfo.LoyaltyType == LoyaltyType::Vip;
    for (const Tint& tint : tints)
        tint.graphic->SetColor(isMember && friendInfo.IsLoyaltyVisible ? tint.onBright : tint.onDark);
}

void FriendsCellEntry::ShowStatus(const FriendInfoModel& friendInfo) {
    const FriendStatus status = friendInfo.FriendStatus;
    playing->SetActive(status == FriendStatus::Tournament);
    online->SetActive(status == FriendStatus::Online || status == FriendStatus::JoinGame);
    offline->SetActive(status == FriendStatus::Offline);
    ShowLastSeen();
    joinButton->SetActive(status == FriendStatus::JoinGame);
    backgroundButton->SetInteractable(status != FriendStatus::Offline);
}

void FriendsCellEntry::ShowLastSeen() {
    if (_friend->FriendStatus == FriendStatus::Offline) lastSeenText->SetText(_friend->LastSeenTimeFormat());
}

void FriendsCellEntry::Clear() {
    _everySecond.Cancel();
    for (const auto& text : {lastSeenText, nameText, chipText}) text->SetText("");
    picture->SetImageUrl("");    // also cancels a running download
    _friend.reset();
    _listener = nullptr;
}

void FriendsCellEntry::GiveTimeToLook() {
    for (const auto& costly : {joinButton, removeBadge}) Tessaro::GiveTimeToLook(*costly);
}

void FriendsCellEntry::Tell(void (IFriendsListener::*action)(FriendInfoModel)) {
    if (_friend && _listener) (*_listener.*action)(*_friend);
}

}    // namespace Tessaro
