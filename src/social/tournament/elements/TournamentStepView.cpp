/*
 * Builds a row of numbered steps from a reference element and moves one marker along it by making
 * the marker a child of the step it stands on. SetRequiredSteps has to come first, since the other
 * step methods reach into the elements it makes. Steps count from zero, so step 2 means two won
 * and the marker on number 3. SetNextStepWithAnimation only returns its motion; the caller runs
 * it.
 */
#include "social/tournament/elements/TournamentStepView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "social/tournament/elements/TournamentLook.h"

namespace Tessaro {
namespace {

constexpr engine::Color WonStepColor{0, 1, 0, 1}, OpenStepColor{1, 1, 1, 1};
const engine::Vec3 MarkerAtRest{1.2f, 1.25f, 1}, MarkerArrived{1.2f, 1.2f, 1};

}    // namespace

void TournamentStepElementView::Describe(engine::Fields& fields) {
    fields.Link("chest", chest);
    fields.Link("separator", separator);
    fields.Link("numberText", numberText);
}

void TournamentStepView::Describe(engine::Fields& fields) {
    fields.Link("referenceElement", referenceElement);
    fields.Link("marker", marker);
    fields.Value("redSprite", redSprite);
}

void TournamentStepView::SetRequiredSteps(int count) {
    marker->GetNode().SetActive(false);
    // The marker may be a child of an old element and would be destroyed with it, so it moves out
    // first.
    marker->GetNode().SetParent(&GetNode());
    for (const auto& element : std::exchange(_elements, {})) element->GetNode().DestroyNow();

    const engine::Node& reference = referenceElement->GetNode();
    // At least one step is made, even for a count of 0, so that back() and ElementAt have
    // something to return.
    for (int number = 1; number <= std::clamp(count, 1, MostSteps); ++number) {
        const engine::Ref<engine::Node> copy = reference.Copy(reference.Parent());
        copy->SetActive(true);
        _elements.push_back(copy->Get<TournamentStepElementView>());
        _elements.back()->SetNumber(number);
    }
    _elements.back()->DisableSeparator();
}

void TournamentStepView::SetTournamentType(bool isGold) { TournamentLook::Apply(GetNode(), isGold); }

void TournamentStepView::SetCurrentStep(int step) {
    // At step 2 of 5 the numbers 1 and 2 turn green. At step 5 all are green and the marker stays
    // on the last element.
    for (int i = 0; i < std::ssize(_elements); ++i) _elements[i]->SetTextColor(i < step ? WonStepColor : OpenStepColor);
    PutMarkerInto(step);
    // Clears an offset left from the former parent or from a motion cut short.
    marker->GetRectangle().SetAnchoredPosition({});
    marker->GetNode().SetLocalScale(MarkerAtRest);
}

void TournamentStepView::SetRedButton() {
    constexpr float growth = 0.07f, seconds = 0.25f;
    marker->SetSprite(redSprite);
    // The growth is added to the present scale: from 1.2 by 1.25 the marker swells to 1.27 by 1.32
    // and back. Without Relative it would shrink to almost nothing.
    _pulse = engine::ScaleTo(marker->GetNode(), {growth, growth, 0}, seconds)
                 .Relative()
                 .With(engine::Easing::Linear)
                 .Loops(engine::Motion::Endless, engine::LoopKind::BackAndForth)
                 .Start();
}

void TournamentStepView::ShowLastElementChest() { _elements.back()->ShowChest(); }

engine::Motion TournamentStepView::SetNextStepWithAnimation(int nextStep) {
    constexpr float seconds = 0.5f;
    // Step 0 has no won element before it.
    if (nextStep > 0) ElementAt(nextStep - 1).SetTextColor(WonStepColor);
    engine::Node& node = marker->GetNode();
    // Runs half a second into the motion, when the view may be gone, hence the checked reference.
    const auto changeElement = [self = engine::Ref<TournamentStepView>(this), nextStep] {
        if (!self) return;
        // Must be read before PutMarkerInto changes the parent. Going from an element at x 100 to
        // one at 160, the marker gets offset -60 and so doesn't jump; the next move brings it to
        // zero.
        const engine::Vec3 from = self->marker->GetNode().Parent()->LocalPosition();
        const engine::Vec3 to = self->ElementAt(nextStep).GetNode().LocalPosition();
        self->PutMarkerInto(nextStep);
        self->marker->GetRectangle().SetAnchoredPosition({from.x - to.x, from.y - to.y});    // where it was
    };
    // Shrink, slide and grow follow one another, 1.5 seconds in all.
    return engine::Sequence()
        .Append(engine::ScaleTo(node, {1, 1, 1}, seconds))
        .Call(changeElement)
        .Append(engine::MoveAnchored(node, engine::Vec2{}, seconds))
        .Append(engine::ScaleTo(node, MarkerArrived, seconds));
}

TournamentStepElementView& TournamentStepView::ElementAt(int step) const {
    // A step past the end gives the last element and a negative one the first, so a finished run
    // needs no special case.
    return *_elements[std::clamp(step, 0, static_cast<int>(_elements.size()) - 1)];
}

void TournamentStepView::PutMarkerInto(int step) {
    engine::Node& node = marker->GetNode();
    node.SetParent(&ElementAt(step).GetNode());
    node.SetPlace(1);    // over the disc, under the number
    node.SetActive(true);
}

}    // namespace Tessaro
