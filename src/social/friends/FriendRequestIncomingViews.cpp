#include "social/friends/FriendRequestIncomingViews.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "engine/ui/rectangle.h"
#include "shell/ui/ButtonBase.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

constexpr float NoticeSlideSeconds = 0.5f, NoticeHiddenY = 100;

void FriendRequestIncomingView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("message", message);
    fields.Link("picture", picture);
    fields.Operation("OnAnswerPressed", _listener, &IFriendRequestIncomingListener::OnButtonPressed);
}

void FriendRequestIncomingView::FillView(const FriendModel& sender) {
    const auto say = [&](const std::string& name) {
        message->SetText(Util::Localized("incoming_friend_request", name));
        return message->RenderedSize().y <= engine::Rectangle::Of(message->GetNode()).Height();
    };
    // Too long a name is cut, never the sentence.
    constexpr std::size_t mostLetters = 60;    // more never fit
    std::string name = sender.Name;
    for (std::size_t letters = std::min(engine::Utf16Length(name), mostLetters); !say(name) && letters > 0;)
        name = engine::CutSigns(sender.Name, --letters) + "…";
    ShowPlayerPicture(*picture, sender.UserId, sender.FacebookImageUrl);
}

void FriendRequestIncomingView::Show() {
    GetNode().MoveLast();    // it was made with its context, before the screens now open
    BaseView::Show();
    GiveTimeToLook(GetNode());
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

void FriendRequestIncomingNotification::Describe(engine::Fields& fields) {
    FriendRequestIncomingView::Describe(fields);
    fields.Link("movable", movable);
}

// This tween replaces that of Hide, whose end would hide the next request.
void FriendRequestIncomingNotification::Show() {
    FriendRequestIncomingView::Show();
    _slide = engine::MoveAnchored(*movable, &engine::Vec2::y, 0, NoticeSlideSeconds).Start();
}

void FriendRequestIncomingNotification::Hide() {
    _slide = engine::MoveAnchored(*movable, &engine::Vec2::y, NoticeHiddenY, NoticeSlideSeconds)
                 .OnDone([this] { BaseView::Hide(); })
                 .Start();
}

}    // namespace Tessaro
