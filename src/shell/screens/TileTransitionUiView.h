#pragma once
#include "engine/motion/animator.h"
#include "engine/scene/node.h"
#include "shell/screens/TransitionController.h"

namespace Tessaro {

// A curtain of tiles. Its animator has a clip to come in and one to go, and each calls back at its end.
class TileTransitionUiView : public engine::Component, public ITransitionView {
public:
    static constexpr char Open[] = "Open", Close[] = "Close";

    void SetListener(ITransitionListener* listener) override;
    void Show() override;
    void Hide() override;
    void Dispose() override {}
    void OnOpenAnimationEnded();
    void OnCloseAnimationEnded();

    void OnStart() override { animator->SetSpeed(1.4f); }
    void OnLateUpdate(float) override { GetNode().MoveLast(); }
    void Describe(engine::Fields& fields) override;

private:
    void Play(const std::string& trigger);

    engine::Ref<engine::Animator> animator;
    ITransitionListener* _transitionListener = nullptr;
    std::string _playing;    // the trigger of the clip that is under way
};

}    // namespace Tessaro
