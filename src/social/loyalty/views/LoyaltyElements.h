#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/routine.h"
#include "engine/ui/text.h"
#include "social/loyalty/LoyaltyElementView.h"

// The small pieces of the club's screens.
namespace Tessaro {

// The way to the next tier as a bar, whose fill wears the tier's look.
class LoyaltySliderView : public LoyaltyElementView {
public:
    void SetValue(std::int64_t value, std::int64_t maximum);
    engine::Image* Image() const override { return fill.Get(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> fill;
    engine::Ref<engine::Text> text;
};

// The way to the next tier as an arrow between two cards.
class LoyaltyArrowView : public engine::Component {
public:
    engine::Motion FillTo(std::int64_t value, std::int64_t maximum);    // its text changes at once
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> fill;
    engine::Ref<engine::Text> text;
};

// Lamps around a prize. They blink while they are shown.
class LoyaltyInfoAreaView : public engine::Component {
public:
    void StopLights();    // and all go out
    void OnEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Routine Blink();
    void Light(const std::function<bool(std::size_t index)>& isOn) const;

    std::vector<engine::Ref<engine::Node>> lightRows;
    engine::SpritePtr onSprite, offSprite;
    bool _isStopped = false;
};

// A step of the prize ladder.
class LoyaltyPrizeItemView : public engine::Component {
public:
    void Fill(std::string first, std::string second, bool isSelected = false);
    void Describe(engine::Fields& fields) override;

private:
    struct Look {
        engine::SpritePtr sprite;
        engine::Color firstColor, secondColor;
        void Describe(engine::Fields& fields);
    };
    engine::Ref<engine::Image> background;
    engine::Ref<engine::Text> firstText, secondText;
    Look normal, selected;
};

// A cell in the table of what purchases earn.
class LoyaltyInfoColumnElementView : public engine::Component {
public:
    void SetText(std::string value) { text->SetText(std::move(value)); }
    void SetSelected(bool isSelected);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Text> text;
    engine::Ref<engine::Node> selectedBackground;
    engine::Color textColor, selectedTextColor;
};

}    // namespace Tessaro
