#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/text.h"
#include "lobby/info_bar/IInfoBarView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

// Slides a text in from the left and out again. The next one takes its place and begins the time anew.
class InfoBarView : public BaseView, public IInfoBarView {
public:
    void Initialize() override;
    void ShowMessage(const std::string& message) override;
    engine::Vec2 RestingPosition() const { return _initialPosition; }    // of the panel

    void Describe(engine::Fields& fields) override;

private:
    engine::Routine Slide();

    engine::Ref<engine::Rectangle> slideTm;
    engine::Ref<engine::Text> text;
    engine::Vec2 _initialPosition, _waitPosition;    // in its place, and far out on the left
    float _timer = 0;                                // seconds that the text stays
    bool _showSlideAnimation = true;                 // false from a slide in until the slide out
    engine::OwnedTween _tween;
};

}    // namespace Tessaro
