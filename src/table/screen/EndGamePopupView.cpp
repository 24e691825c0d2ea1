#include "table/screen/EndGamePopupView.h"

#include "engine/base/saturating.h"
#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "engine/ui/group.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void EndGamePopupView::Winner::Describe(engine::Fields& fields, const char* const (&names)[5]) {
    fields.Link(names[0], username);
    fields.Link(names[1], chip);
    fields.Link(names[2], level);
    fields.Link(names[3], ppImage);
    fields.Link(names[4], target);
}

void EndGamePopupView::Describe(engine::Fields& fields) {
    BetweenGamesPopupView::Describe(fields);
    _single.Describe(fields, {"username", "chip", "level", "ppImage", "targetSingleTransform"});
    _pairFirst.Describe(fields, {"username1", "chip1", "level1", "ppImage1", "targetPairFirstTransform"});
    _pairSecond.Describe(fields, {"username2", "chip2", "level2", "ppImage2", "targetPairSecondTransform"});
    fields.Link("winText", winText);
    fields.Link("winTextSecond", winTextSecond);
    fields.Link("winTextThird", winTextThird);
    fields.Link("singlePlayerArea", singlePlayerArea);
    fields.Link("pairPlayerArea", pairPlayerArea);
    fields.Link("popUpWrapper", popUpWrapper);
    fields.Link("kovelaAnimController", kovelaAnimController);
}

void EndGamePopupView::Show() {
    BaseView::Show();
    _isStartedTime = true;    // the pot's animation is part of the countdown
}

void EndGamePopupView::Hide() {
    kovelaAnimController->GetNode().SetActive(false);
    for (const auto& text : {winText, winTextSecond, winTextThird})
        if (auto* faded = text->GetNode().Get<engine::Group>()) faded->SetOpacity(1);
    BetweenGamesPopupView::Hide();
}

void EndGamePopupView::StartKovelaAnimation(std::function<void()> animationEndCallback,
                                            std::function<void()> potExplodedCallback,
                                            std::function<void()> chipParticleCallback) {
    popUpWrapper->SetActive(false);
    kovelaAnimController->StartAnimation(std::move(animationEndCallback), std::move(potExplodedCallback),
                                         std::move(chipParticleCallback));
}

// --- the winners

void EndGamePopupView::ShowWinner(const TablePlayer& player, std::int64_t winChips, int startTime) {
    Begin(/*isPair=*/false, winChips, startTime);
    Pay(_single, player, winText, winChips);
}

void EndGamePopupView::ShowWinner(const TablePlayer& first, const TablePlayer& second, std::int64_t winChips,
                                  int startTime) {
    Begin(/*isPair=*/true, winChips, startTime);
    Pay(_pairFirst, first, winText, winChips);
    Pay(_pairSecond, second, winTextSecond, winChips);
}

void EndGamePopupView::Begin(bool isPair, std::int64_t winChips, int startTime) {
    _totalTime += startTime;
    Show();
    popUpWrapper->SetActive(true);
    GiveTimeToLook(*popUpWrapper);    // the pot's animation may have come first
    singlePlayerArea->SetActive(!isPair);
    pairPlayerArea->SetActive(isPair);
    winTextSecond->GetNode().SetActive(true);
    for (const auto& text : {winText, winTextSecond, winTextThird})
        text->SetText(engine::Format("<color={0}>{1}</color>", TimerColor, Util::ChipFormat(winChips)));
}

void EndGamePopupView::Pay(const Winner& winner, const TablePlayer& player, const engine::Ref<engine::Text>& amount,
                           std::int64_t winChips) {
    winner.ppImage->SetDefaultPicture(DefaultFace(player.UserId));
    winner.ppImage->ResetTexture();
    winner.username->SetText(player.UserName);
    winner.chip->SetText(Util::ChipFormat(engine::SaturatingSubtract(player.Chips, winChips)));
    winner.level->SetText(std::to_string(player.Level));
    winner.ppImage->SetImageUrl(player.PpImageUrl);
    StartRoutine(AnimateChips(amount, winner.target, winner.chip, player.Chips));
}

engine::Routine EndGamePopupView::AnimateChips(engine::Ref<engine::Text> amount, engine::Ref<engine::Node> target,
                                               engine::Ref<engine::Text> chip, std::int64_t newChips) {
    co_await engine::Seconds{1.5};
    engine::Node& flying = amount->GetNode();
    const engine::Vec3 start = flying.LocalPosition();
    engine::Sequence way;
    way.Append(engine::MoveTo(flying, target->Position(), 1)).Append(engine::FadeTo(flying, 0, 0.5f));
    const engine::Tween flight = way.Start();
    co_await engine::Until([&flight] { return !flight.IsRunning(); });
    chip->SetText(Util::ChipFormat(newChips));
    flying.SetLocalPosition(start);
}

// --- the time

std::string EndGamePopupView::CountdownText(int secondsLeft) const {
    if (const auto next = _listener ? _listener->GetNextGame() : std::nullopt) {
        if (!next->HasPlayerChips) return Util::Localized("end_popup_no_chips");
        const char* waiting = next->MissingPlayers == 1 ? "start_popup_waiting_one" : "start_popup_waiting_plural";
        if (next->MissingPlayers > 0)
            return engine::ToUpper(Util::Localized(waiting, next->MissingPlayers), engine::Culture::Current());
        if (_disposeRequired) secondsLeft = next->SecondsLeft;    // counted anew since the last seat was taken
    }
    return secondsLeft < 1 ? Util::Localized("end_popup_new_game")
                           : Util::Localized("end_popup_countdown", TimerColor, secondsLeft);
}

void EndGamePopupView::OnCountdownOver() {
    if (_disposeRequired) OnClickNewGame();
}

void EndGamePopupView::DisposeAfterCountdown() {
    _disposeRequired = true;
    if (!_isStartedTime && _updatedTime >= static_cast<float>(_totalTime)) OnClickNewGame();    // it is over already
}

void EndGamePopupView::OnClickNewGame() {
    _isStartedTime = false;
    if (_listener) _listener->OnClickNewGame();
}

void EndGamePopupView::LeaveTable() {
    if (_listener) _listener->OnClickLeaveTable();
}

}    // namespace Tessaro
