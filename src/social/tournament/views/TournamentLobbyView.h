/*
 * Puts the two entry views and the run view behind one lobby interface. The owner fills the faces,
 * opens or closes the entries, and picks the face to show. Timer and badge belong to neither face
 * and are set on their own.
 */
#pragma once
#include "shell/screens/BaseView.h"
#include "shell/ui/ScreenHandler.h"
#include "social/tournament/ITournamentViews.h"
#include "social/tournament/views/TournamentLobbyMainView.h"
#include "social/tournament/views/TournamentSelectionView.h"

namespace Tessaro {

// The two entries or the run, over a bar with the time left.
class TournamentLobbyView : public ScreenListener<BaseView, ISafeAreaListener>, public ITournamentLobbyView {
public:
    void UpdateBadge(bool isShown) override { badge->SetActive(isShown); }
    // Takes text that is already formatted. Call it only while open, or it replaces the notice
    // that SetOpen(false) put there.
    void SetTimer(const std::string& text) override { timerText->SetText(text); }
    void SetOpen(bool isOpen) override;
    void SetEntriesOpen(bool isSilverOpen, bool isGoldOpen) override;
    void GiveTimeToLook() override;
    void FillGoldSelectionView(std::int64_t prize, const std::string& costText, int loseCount, int totalStep) override;
    void FillSilverSelectionView(std::int64_t prize, const std::string& costText, int loseCount,
                                 int totalStep) override;
    // Must come before ShowMainView, which sets a step on the ladder this call builds. Mind the
    // order: chips, then diamonds.
    void FillMainView(std::int64_t prizeChips, std::int64_t prizeDiamonds, int initialLifeCount,
                      int requiredWinCount) override;
    void ShowSelectionView() override;
    // The step counts from 0, and the lives are those left now.
    void ShowMainView(int currentLife, int currentStep, bool isGoldTournament) override;

    void OnSafeAreaChanged(const engine::Rect& safeArea) override;
    void Describe(engine::Fields& fields) override;

private:
    // The selection parent is switched on and off as one face; the main view's own node is the
    // other.
    engine::Ref<engine::Node> selectionParent, badge, bottomParent;
    engine::Ref<TournamentSelectionView> silverSelectionView, goldSelectionView;
    engine::Ref<TournamentLobbyMainView> mainView;
    engine::Ref<engine::Text> timerCaption, timerText;
    // Kept so that a later change of the safe area can replace a movement still under way.
    engine::OwnedTween _bottomTween;
};

}    // namespace Tessaro
