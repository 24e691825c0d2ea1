#pragma once
#include <optional>

#include "engine/motion/tween.h"
#include "shell/screens/CellBaseView.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/UiButton.h"
#include "social/friends/IFriendsView.h"

namespace Tessaro {

// A row of the friends list.
class FriendsCellEntry : public CellBaseView {
public:
    void Fill(const FriendInfoModel& friendInfo, int index, engine::Ref<IFriendsListener> listener);
    void Clear();
    void GiveTimeToLook();    // for a row that now shows another friend
    void OnDisabled() override { _shown = 0; }
    void Describe(engine::Fields& fields) override;

private:
    // Something on the row that needs another colour on the bright ground of a club member.
    struct Tint {
        engine::Ref<engine::Graphic> graphic;
        engine::Color onDark, onBright;
        void Describe(engine::Fields& fields);
    };
    void ShowStatus(const FriendInfoModel& friendInfo);
    void ShowLastSeen();
    void Tell(void (IFriendsListener::*action)(FriendInfoModel));
    void OnJoinPressed() { Tell(&IFriendsListener::OnJoinPressed); }
    void OnDetailPressed() { Tell(&IFriendsListener::OnDetailPressed); }
    void OnRemovePressed() { Tell(&IFriendsListener::OnRemovePressed); }

    engine::Ref<engine::Text> nameText, lastSeenText;
    engine::Ref<engine::Node> playing, online, offline, joinButton, removeBadge;
    engine::Ref<UiButton> backgroundButton;
    engine::Ref<RemoteUiImage> picture;
    std::vector<Tint> tints;
    std::optional<FriendInfoModel> _friend;
    std::int64_t _shown = 0;    // the id of the latest friend here, since the row was last hidden
    engine::Ref<IFriendsListener> _listener;
    engine::Subscription _onLanguageChanged;
    engine::DelayedCall _everySecond;
};

}    // namespace Tessaro
