#include "shell/screens/TileTransitionUiView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TileTransitionUiView::SetListener(ITransitionListener* listener) {
    _transitionListener = listener;
    _playing.clear();
    GetNode().SetActive(false);
}

void TileTransitionUiView::Show() {
    GetNode().MoveLast();
    Play(Open);
}

void TileTransitionUiView::Hide() { Play(Close); }

// A clip that is under way goes on: from its start again, the tiles would jump.
void TileTransitionUiView::Play(const std::string& trigger) {
    GetNode().SetActive(true);
    if (std::exchange(_playing, trigger) != trigger) animator->Fire(trigger);
}

void TileTransitionUiView::OnOpenAnimationEnded() {
    _playing.clear();
    if (_transitionListener) _transitionListener->OnOpenAnimationEnded();
}

void TileTransitionUiView::OnCloseAnimationEnded() {
    _playing.clear();
    GetNode().SetActive(false);
    if (_transitionListener) _transitionListener->OnCloseAnimationEnded();
}

void TileTransitionUiView::Describe(engine::Fields& fields) {
    fields.Link("animator", animator);
    fields.Operation("OnOpenAnimationEnded", this, &TileTransitionUiView::OnOpenAnimationEnded);
    fields.Operation("OnCloseAnimationEnded", this, &TileTransitionUiView::OnCloseAnimationEnded);
}

}    // namespace Tessaro
