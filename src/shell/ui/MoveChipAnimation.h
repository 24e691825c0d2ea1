#pragma once
#include <functional>
#include <string>

#include "engine/ui/text.h"

namespace Tessaro {

struct IMoveChipAnimation {
    virtual void StartAnimation(const std::string& text, engine::Vec3 endPosition, std::function<void()> onFinish) = 0;

protected:
    ~IMoveChipAnimation() = default;
};

// Flies an amount of chips to a point of the world, where it fades.
class MoveChipAnimation : public engine::Component, public IMoveChipAnimation {
public:
    static constexpr float AnimationTime = 0.5f;    // of the fading

    void StartAnimation(const std::string& text, engine::Vec3 endPosition, std::function<void()> onFinish) override;

    void Describe(engine::Fields& fields) override;
    void OnCreated() override;

private:
    engine::Ref<engine::Text> mainObject;
    engine::Ref<engine::Node> start;    // where it rests
};

}    // namespace Tessaro
