#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/ILoosePopup.h"
#include "shell/ui/RemoteUiImage.h"
#include "social/friends/IFriendRequestIncomingPopupView.h"

namespace Tessaro {

// Who asks to be the player's friend, and the two answers. Its view file hides it at first.
class FriendRequestIncomingView : public BaseView, public IFriendRequestIncomingPopupView {
public:
    void FillView(const FriendModel& sender) override;
    void Show() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> message;
    engine::Ref<RemoteUiImage> picture;
};

// In the menu.
class FriendRequestIncomingPopupView : public FriendRequestIncomingView, public ILoosePopup {
public:
    void FillView(const FriendModel& sender) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> nameText, chipText;
};

// At the table: it slides down into its place, and the game goes on.
class FriendRequestIncomingNotification : public FriendRequestIncomingView {
public:
    void Show() override;
    void Hide() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> movable;
    engine::OwnedTween _slide;
};

}    // namespace Tessaro
