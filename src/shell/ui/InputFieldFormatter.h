#pragma once
#include <cstdint>

#include "engine/ui/input_field.h"

namespace Tessaro {

// Makes an input field one for numbers: grouped while the player writes, and kept within limits at the end.
class InputFieldFormatter : public engine::Component {
public:
    static constexpr int MaxDigit = 19;    // further ones are ignored

    using ValueChangedEvent = engine::Listeners<std::int64_t>;
    ValueChangedEvent onNumberChanged;    // at the end of an edit

    void SetMinValue(std::int64_t value) { _minValue = value; }
    void SetMaxValue(std::int64_t value) { _maxValue = value; }
    void SetValue(std::int64_t number);    // no limits, no event
    void SetLimitedValue(std::int64_t number);
    void OnValueChanged(const std::string& value);
    void OnEndEdit(const std::string& value);

    void Describe(engine::Fields& fields) override;

private:
    std::int64_t _minValue = 99, _maxValue = 999'999'999;
    engine::Ref<engine::InputField> iField;
};

}    // namespace Tessaro
