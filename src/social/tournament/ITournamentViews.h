#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "shell/screens/IView.h"
#include "social/models/TournamentMatchMakeModel.h"
#include "social/models/TournamentOffersModel.h"

// The tournament's screens in the menu, and what they tell their controllers. Steps count from 0.
namespace Tessaro {

struct ITournamentLobbyListener {
    virtual ~ITournamentLobbyListener() = default;
    virtual void OnBackButtonPressed() = 0;
    virtual void OnFriendButtonPressed() = 0;
    virtual void OnFeedbackButtonPressed() = 0;
    virtual void OnSettingsButtonPressed() = 0;
    virtual void OnInfoButtonPressed() = 0;
    virtual void OnTournamentSelected(int paymentType) = 0;
    virtual void OnPlayButtonPressed() = 0;
};
struct ITournamentLobbyView : IListenedView<ITournamentLobbyListener> {
    virtual void UpdateBadge(bool isShown) = 0;
    virtual void SetTimer(const std::string& text) = 0;
    virtual void SetOpen(bool isOpen) = 0;    // closed from the end of one tournament to the next
    virtual void SetEntriesOpen(bool isSilverOpen, bool isGoldOpen) = 0;
    virtual void GiveTimeToLook() = 0;    // before an entry is paid for or a game begins
    virtual void FillGoldSelectionView(std::int64_t prize, const std::string& costText, int loseCount,
                                       int totalStep) = 0;
    virtual void FillSilverSelectionView(std::int64_t prize, const std::string& costText, int loseCount,
                                         int totalStep) = 0;
    virtual void FillMainView(std::int64_t prizeChips, std::int64_t prizeDiamonds, int initialLifeCount,
                              int requiredWinCount) = 0;
    virtual void ShowSelectionView() = 0;
    virtual void ShowMainView(int currentLife, int currentStep, bool isGoldTournament) = 0;
};

struct ITournamentInfoListener {
    virtual ~ITournamentInfoListener() = default;
    virtual void OnBackButtonPressed() = 0;
};
struct ITournamentInfoView : IListenedView<ITournamentInfoListener> {
    virtual void SetInfoText(int index, const std::string& text) = 0;    // index from 1; call it after SetListener
};

struct ITournamentMatchMakeListener {
    virtual ~ITournamentMatchMakeListener() = default;
    virtual void OnCancelButtonPressed() = 0;
};
struct ITournamentMatchMakeView : IListenedView<ITournamentMatchMakeListener> {
    virtual void SetTournamentInfo(int requiredWinCount) = 0;
    virtual void SetUserInfo(int currentStep, bool isGoldTournament, const std::string& playerName,
                             const TournamentMatchMakePlayer& player) = 0;
    virtual void SetOpponentsInfo(const std::vector<TournamentMatchMakePlayer>& opponents) = 0;
};

struct ITournamentWinListener {
    virtual ~ITournamentWinListener() = default;
    virtual void OnOkButtonPressed() = 0;
};
struct ITournamentWinView : IListenedView<ITournamentWinListener> {
    virtual void SetTournamentInfo(int requiredWinCount) = 0;
    virtual void SetUserInfo(int currentStep, bool isGoldTournament) = 0;    // the step reached
    virtual void PlayAnimations(int currentStep) = 0;
};

struct ITournamentLoseView : virtual IView {
    virtual void SetTournamentInfo(int requiredWinCount, int initialLifeCount) = 0;
    virtual void SetUserInfo(int currentStep, int currentLives, bool isGoldTournament) = 0;
    virtual void PlayAnimations(std::function<void()> onAnimationCompleted) = 0;    // not called once it is hidden
};

struct ITournamentOfferListener {
    virtual ~ITournamentOfferListener() = default;
    virtual void OnPurchaseOfferPressed(const TournamentOfferModel& offer) = 0;
    virtual void OnCancelButtonPressed() = 0;
};
struct ITournamentOfferView : IListenedView<ITournamentOfferListener> {
    virtual void SetTimer(int startCount) = 0;
    virtual void SetSingleOffer(const TournamentOfferModel& offer) = 0;      // the first slot
    virtual void SetMultipleOffer(const TournamentOfferModel& offer) = 0;    // the second
    virtual void HideMultipleOffer() = 0;
    virtual void UpdateTimer(std::int64_t remaining) = 0;
};

struct ITournamentFinalPrizeListener {
    virtual ~ITournamentFinalPrizeListener() = default;
    virtual void OnClaimButtonPressed() = 0;
};
struct ITournamentFinalPrizeView : IListenedView<ITournamentFinalPrizeListener> {
    virtual void Fill(const std::string& prizeText, bool isGoldTournament) = 0;
    virtual void StartAnimations() = 0;
};

}    // namespace Tessaro
