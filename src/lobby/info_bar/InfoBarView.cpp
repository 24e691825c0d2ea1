#include "lobby/info_bar/InfoBarView.h"

#include "engine/base/clock.h"
#include "engine/scene/fields.h"

namespace Tessaro {

void InfoBarView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("slideTm", slideTm);
    fields.Link("text", text);
}

void InfoBarView::Initialize() {
    _initialPosition = slideTm->AnchoredPosition();
    _waitPosition = _initialPosition - engine::Vec2(1000, 0);
    slideTm->GetNode().SetActive(false);
}

void InfoBarView::ShowMessage(const std::string& message) {
    GetNode().MoveLast();
    text->SetText(message);
    slideTm->GetNode().SetActive(true);
    _timer = 2.3f;
    if (!std::exchange(_showSlideAnimation, false)) return;
    _tween->Kill();    // it may be on its way out, and would hide this text
    slideTm->SetAnchoredPosition(_waitPosition);
    StartRoutine(Slide());
}

engine::Routine InfoBarView::Slide() {
    co_await engine::EndOfFrame{};    // the text has its size by then
    const engine::Vec2 outside = _initialPosition - engine::Vec2(slideTm->Width(), 0);
    const auto slide = [this](engine::Vec2 from, engine::Vec2 to) {
        slideTm->SetAnchoredPosition(from);
        return engine::MoveAnchored(slideTm->GetNode(), to, 0.3f);
    };
    _tween = slide(outside, _initialPosition).Start();
    for (; _timer > 0; _timer -= static_cast<float>(engine::clock.Delta())) co_await engine::NextFrame{};
    _showSlideAnimation = true;
    _tween = slide(_initialPosition, outside)
                 .OnDone([this] {
                     slideTm->GetNode().SetActive(false);
                     if (_listener) _listener->OnMessageShowed();
                 })
                 .Start();
}

}    // namespace Tessaro
