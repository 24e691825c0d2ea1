#include "social/loyalty/views/LoyaltyElements.h"

#include "engine/base/format.h"
#include "engine/scene/fields.h"

namespace Tessaro {

static float PartOf(std::int64_t value, std::int64_t maximum) {
    return maximum > 0 ? std::clamp(static_cast<float>(value) / maximum, 0.f, 1.f) : 0;
}

void LoyaltySliderView::Describe(engine::Fields& fields) {
    LoyaltyElementView::Describe(fields);
    fields.Link("fill", fill);
    fields.Link("text", text);
}

void LoyaltySliderView::SetValue(std::int64_t value, std::int64_t maximum) {
    value = std::max<std::int64_t>(std::min(value, maximum), 0);
    fill->SetFill(PartOf(value, maximum));
    text->SetText(engine::Format("{0}/{1}", value, maximum));
}

void LoyaltyArrowView::Describe(engine::Fields& fields) {
    fields.Link("fill", fill);
    fields.Link("text", text);
}

engine::Motion LoyaltyArrowView::FillTo(std::int64_t value, std::int64_t maximum) {
    text->SetText(engine::Format("{0}/{1}", value, maximum));
    return engine::FillTo(fill->GetNode(), PartOf(value, maximum), 1);
}

void LoyaltyInfoAreaView::Describe(engine::Fields& fields) {
    fields.Links("lightRows", lightRows);
    fields.Value("onSprite", onSprite);
    fields.Value("offSprite", offSprite);
}

void LoyaltyInfoAreaView::OnEnabled() {
    if (!_isStopped) StartRoutine(Blink());
}

void LoyaltyInfoAreaView::StopLights() {
    _isStopped = true;
    StopRoutines();
    Light([](std::size_t) { return false; });
}

// Even and odd lamps take turns, then all are on, then all are off.
engine::Routine LoyaltyInfoAreaView::Blink() {
    constexpr int allOn = 8, allOff = 9;
    for (int count = 0;; count = (count + 1) % (2 * allOff)) {
        const int step = count % allOff + 1;
        Light([&](std::size_t index) { return step < allOn ? (index + count) % 2 == 0 : step == allOn; });
        co_await engine::Seconds{0.3};
    }
}

void LoyaltyInfoAreaView::Light(const std::function<bool(std::size_t)>& isOn) const {
    for (const auto& row : lightRows)
        for (std::size_t i = 0; i < row->Children().size(); ++i)
            row->Children()[i]->Get<engine::Image>()->SetSprite(isOn(i) ? onSprite : offSprite);
}

void LoyaltyPrizeItemView::Look::Describe(engine::Fields& fields) {
    fields.Value("sprite", sprite);
    fields.Value("firstColor", firstColor);
    fields.Value("secondColor", secondColor);
}

void LoyaltyPrizeItemView::Describe(engine::Fields& fields) {
    fields.Link("background", background);
    fields.Link("firstText", firstText);
    fields.Link("secondText", secondText);
    fields.Record("normal", normal);
    fields.Record("selected", selected, engine::Need::Optional);
}

void LoyaltyPrizeItemView::Fill(std::string first, std::string second, bool isSelected) {
    const Look& look = isSelected ? selected : normal;
    background->SetSprite(look.sprite);
    firstText->SetText(std::move(first));
    firstText->SetColor(look.firstColor);
    secondText->SetText(std::move(second));
    secondText->SetColor(look.secondColor);
}

void LoyaltyInfoColumnElementView::Describe(engine::Fields& fields) {
    fields.Link("text", text);
    fields.Link("selectedBackground", selectedBackground);
    fields.Value("textColor", textColor);
    fields.Value("selectedTextColor", selectedTextColor);
}

void LoyaltyInfoColumnElementView::SetSelected(bool isSelected) {
    selectedBackground->SetActive(isSelected);
    text->SetColor(isSelected ? selectedTextColor : textColor);
}

}    // namespace Tessaro
