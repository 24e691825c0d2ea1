/*
 * Rolls two fake avatars through a frame in an endless loop and ends it on the opponent's picture.
 * Spin resets the card and builds the loop; Fill writes the player's data and sets a flag that the
 * loop's callbacks look at. OnFirstAtExit then reveals the real picture and slows the loop, and
 * the next OnFirstInMiddle stops it with that picture in the centre.
 */
#include "social/tournament/elements/TournamentOpponentView.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/fields.h"

namespace Tessaro {

void TournamentOpponentView::Describe(engine::Fields& fields) {
    TournamentPlayerView::Describe(fields);
    fields.Links("fakeAvatars", fakeAvatars);
    fields.Value("fakeSprites", fakeSprites);
    fields.Link("questionMark", questionMark);
    fields.Link("realPicture", realPicture);
}

void TournamentOpponentView::StartSpinner() {
    // The flag stays set after the tween has stopped, so a new spin needs OnDisabled first.
    if (!_isSpinning) StartRoutine(Spin());
}

void TournamentOpponentView::OnDisabled() {
    _spinner = {};
    _isSpinning = false;
}

void TournamentOpponentView::Fill(const TournamentMatchMakePlayer& player) {
    TournamentPlayerView::Fill(player);
    _isFound = true;
    questionMark->SetActive(false);
}

engine::Routine TournamentOpponentView::Spin() {
    _isSpinning = true;
    _isFound = _isSlow = false;
    // The base version is named on purpose: the override would mark the opponent as found and hide
    // the question mark.
    TournamentPlayerView::Fill({.Name = "---", .PicUrl = "", .Level = "--"});
    questionMark->SetActive(true);
    realPicture->SetActive(false);
    co_await engine::NextFrame{};    // for the layout

    // Read on the first spin only, because later the avatars stand where the last roll left them.
    // Three avatars must be linked, or at() throws.
    if (_places.empty())
        for (int place = Entry; place < PlaceCount; ++place)
            _places.push_back(fakeAvatars.at(place)->GetNode().LocalPosition());
    engine::Image &first = *fakeAvatars[0], &second = *fakeAvatars[1];
    PutAt(first, Entry);
    PutAt(second, Middle);
    // Each half takes 0.3 seconds. In the first, the first avatar rolls in while the second rolls
    // out; in the second half they swap roles. Whoever has left is put back at Entry, so a lap
    // ends with both where it began.
    _spinner = engine::Sequence()
                   .Append(Roll(first, Middle))
                   .Join(Roll(second, Exit))
                   .Call([this] { OnFirstInMiddle(); })
                   .Append(Roll(first, Exit))
                   .Join(Roll(second, Middle))
                   .Call([this] { OnFirstAtExit(); })
                   .Loops(engine::Motion::Endless)
                   .Start();
}

void TournamentOpponentView::OnFirstInMiddle() {
    // Being found is not enough: until _isSlow is set, the first avatar still shows a fake face.
    if (_isFound && _isSlow) _spinner->Kill();
    else ComeAround(*fakeAvatars[1]);
}

void TournamentOpponentView::OnFirstAtExit() {
    constexpr float slowSpeed = 0.5f;
    ComeAround(*fakeAvatars[0]);
    if (!_isFound) return;
    // ComeAround has just put the first avatar at Entry, where its scale is zero, so the change of
    // face can't be seen.
    realPicture->SetActive(true);
    // At half speed a roll takes 0.6 seconds.
    _spinner->SetTimeScale(slowSpeed);
    _isSlow = true;
}

engine::Motion TournamentOpponentView::Roll(engine::Image& avatar, Place to) {
    constexpr float seconds = 0.3f;
    engine::Node& node = avatar.GetNode();
    return engine::MoveLocal(node, _places[to], seconds).With(engine::Easing::Linear).OnUpdate([this, &node] {
        FitIntoFrame(node);
    });
}

void TournamentOpponentView::PutAt(engine::Image& avatar, Place place) {
    avatar.GetNode().SetLocalPosition(_places[place]);
    FitIntoFrame(avatar.GetNode());
}

// Masks are rectangles and the frame is round, so an avatar shrinks to nothing on its way to the rim.
void TournamentOpponentView::FitIntoFrame(engine::Node& avatar) const {
    const float radius = std::abs(_places[Entry].y - _places[Middle].y);
    // With Entry 100 above Middle, an avatar 25 away gets scale 0.75, and one 100 or more away
    // gets 0. Entry and Middle must differ in height, as their distance is the divisor.
    const float scale = std::max(0.f, 1 - std::abs(avatar.LocalPosition().y - _places[Middle].y) / radius);
    avatar.SetLocalScale({scale, scale, 1});
}

void TournamentOpponentView::ComeAround(engine::Image& avatar) {
    PutAt(avatar, Entry);
    auto sprite = std::ranges::find(fakeSprites, avatar.GetSprite()->Name(), &engine::Sprite::Name);
    // The step forward happens only when the name was found; an unknown sprite and the last one
    // both lead to the first. The list must not be empty.
    if (sprite == fakeSprites.end() || ++sprite == fakeSprites.end()) sprite = fakeSprites.begin();
    avatar.SetSprite(*sprite);
}

}    // namespace Tessaro
