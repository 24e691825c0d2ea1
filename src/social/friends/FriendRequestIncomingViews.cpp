#include "social/friends/FriendRequestIncomingViews.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

constexpr float NoticeSlideSeconds = 0.5f, NoticeHiddenY = 100;

void FriendRequestIncomingView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("message", message);
    fields.Link("picture", picture);
    fields.Operation("OnAnswerPressed", this, &FriendRequestIncomingView::OnAnswerPressed);
}

void FriendRequestIncomingView::FillView(const FriendModel& sender) {
    message->SetText(Util::Localized("incoming_friend_request", sender.Name));
    ShowPlayerPicture(*picture, sender.UserId, sender.FacebookImageUrl);
}

void FriendRequestIncomingView::Show() {
    GetNode().MoveLast();    // it was made with its context, before the screens that are open now
    BaseView::Show();
}

void FriendRequestIncomingView::OnAnswerPressed(bool isAccepted) {
    if (_listener) _listener->OnButtonPressed(isAccepted);
}

void FriendRequestIncomingPopupView::Describe(engine::Fields& fields) {
    FriendRequestIncomingView::Describe(fields);
    fields.Link("nameText", nameText);
    fields.Link("chipText", chipText);
}

void FriendRequestIncomingPopupView::FillView(const FriendModel& sender) {
    FriendRequestIncomingView::FillView(sender);
    nameText->SetText(sender.Name);
    chipText->SetText(std::to_string(sender.Chips));
}

// Each move replaces the other, or the end of hiding would take the next request away.
void FriendRequestIncomingNotification::Show() {
    FriendRequestIncomingView::Show();
    _slide = engine::MoveAnchored(GetNode(), &engine::Vec2::y, 0, NoticeSlideSeconds).Start();
}

void FriendRequestIncomingNotification::Hide() {
    _slide = engine::MoveAnchored(GetNode(), &engine::Vec2::y, NoticeHiddenY, NoticeSlideSeconds)
                 .OnDone([this] { BaseView::Hide(); })
                 .Start();
}

}    // namespace Tessaro
