#include "shell/screens/TileTransitionUiView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void TileTransitionUiView::SetListener(ITransitionListener* listener) {
    _transitionListener = listener;
    GetNode().SetActive(false);
}

void TileTransitionUiView::Show() {
    GetNode().MoveLast();
    GetNode().SetActive(true);
    animator->Fire(Open);
}

void TileTransitionUiView::Hide() {
    GetNode().SetActive(true);
    animator->Fire(Close);
}

void TileTransitionUiView::OnOpenAnimationEnded() {
    if (_transitionListener) _transitionListener->OnOpenAnimationEnded();
}

void TileTransitionUiView::OnCloseAnimationEnded() {
    GetNode().SetActive(false);
    if (_transitionListener) _transitionListener->OnCloseAnimationEnded();
}

void TileTransitionUiView::Describe(engine::Fields& fields) {
    fields.Link("animator", animator);
    fields.Operation("OnOpenAnimationEnded", this, &TileTransitionUiView::OnOpenAnimationEnded);
    fields.Operation("OnCloseAnimationEnded", this, &TileTransitionUiView::OnCloseAnimationEnded);
}

}  // namespace Tessaro
