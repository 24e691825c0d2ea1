/*
 * Switches on the festive decoration and keeps its lanterns bobbing. Activate joins several Bob
 * sequences of equal length into one endless loop, so the pairs stay in step. The login variant
 * also changes the logo.
 */
#include "shell/screens/RamazanThemeApplier.h"

#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

// Moves the lanterns by these heights and back, and rests for a moment.
engine::Sequence Bob(std::initializer_list<std::pair<const engine::Ref<engine::Rectangle>&, float>> lanterns) {
    // Time for one way: a round takes 1.5 there, 1.5 back and 0.01 of rest, 3.01 seconds in all.
    constexpr float seconds = 1.5f;
    engine::Sequence there, back, whole;
    for (const auto& [lantern, way] : lanterns) {
        // Both ways use this one height, so repeated rounds don't drift: from 100 with a way of
        // -5, a lantern goes to 95 and back to 100.
        const float start = lantern->AnchoredPosition().y;
        there.Join(engine::MoveAnchored(lantern->GetNode(), &engine::Vec2::y, start + way, seconds));
        back.Join(engine::MoveAnchored(lantern->GetNode(), &engine::Vec2::y, start, seconds));
    }
    return whole.Append(there).Append(back).Pause(0.01f);
}

}    // namespace

void RamazanThemeApplier::Activate() {
    element->SetActive(true);
    // The fixed indices below reach 7, so fewer than 8 elements show the decoration without
    // motion. A running sequence is left alone: a second one would compete with it and take
    // heights from the middle of a move as its start.
    if (elements.size() < 8 || _ramazanSequence->IsRunning()) return;
    const auto last = elements.rbegin();
    engine::Sequence sequence;
    sequence.Join(Bob({{elements[0], -5.f}, {elements[1], -5.f}}));
    // Counts from the end: with 10 elements, these are 9 and 8.
    sequence.Join(Bob({{last[0], 5.f}, {last[1], 5.f}}));
    sequence.Join(Bob({{elements[2], 5.f}, {elements[3], 5.f}}));
    sequence.Join(Bob({{elements[6], -5.f}, {elements[7], -5.f}}));
    // This pair moves in opposite directions, 4 by -5 and 5 by 5.
    sequence.Join(Bob({{elements[4], -5.f}, {elements[5], 5.f}}));
    sequence.Loops(engine::Motion::Endless);
    _ramazanSequence = sequence.Start();
}

void RamazanThemeApplier::Describe(engine::Fields& fields) {
    fields.Link("element", element);
    fields.Links("elements", elements);
}

void RamazanThemeApplierLogin::Activate() {
    RamazanThemeApplier::Activate();
    // Happens even when the base returns early because the lanterns already move or are too few.
    logo->SetSprite(ramazanLogo);
}

void RamazanThemeApplierLogin::Describe(engine::Fields& fields) {
    RamazanThemeApplier::Describe(fields);
    fields.Link("logo", logo);
    fields.Value("ramazanLogo", ramazanLogo);
}

void RamazanThemeApplierBackground::Describe(engine::Fields& fields) {
    fields.Link("backgroundView", backgroundView);
    fields.Value("ramazanBackgroundDefault", ramazanBackgroundDefault);
}

}    // namespace Tessaro
