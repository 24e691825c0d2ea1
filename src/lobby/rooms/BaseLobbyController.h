#pragma once
#include "shell/screens/BaseController.h"

namespace Tessaro {

class UserModel;
struct FeedbackModel;
struct ITrackService;

// The buttons that the lobby of a room shares with that of the tournaments.
class BaseLobbyController : public BaseController {
public:
    BaseLobbyController(IServiceLocator& locator, IContext* context);

    virtual void OnFriendButtonPressed();
    virtual void OnLeaderboardButtonPressed();
    virtual void OnSettingsButtonPressed();
    virtual void OnFeedbackButtonPressed();
    virtual void OnLoyaltyButtonPressed();

    void Hide() override;
    bool TriggersTransitionAnimation() const override { return true; }

protected:
    void CloseFriendsAndLeaderboard();
    void TrackClick(const std::string& phylum) const;    // under the screen's tracking name

    const std::shared_ptr<ITrackService> _trackService;
    const std::shared_ptr<UserModel> _userModel;

private:
    const std::shared_ptr<FeedbackModel> _feedbackModel;
};

}    // namespace Tessaro
