/*
 * Turns what is written in the field into a number and writes it back as formatted text. During
 * the edit the text is only reformatted; at its end the number is also clamped and given to the
 * listeners. Zero is shown as an empty field.
 */
#include "shell/ui/InputFieldFormatter.h"

#include <algorithm>
#include <limits>

#include "engine/base/text.h"
#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

std::int64_t NumberIn(const std::string& written) {
    const std::string text = engine::CutUtf16(written, InputFieldFormatter::MaxDigit);
    if (text.find_first_of("0123456789") == std::string::npos) return 0;
    try {
        // Where the conversion throws, the highest value is used instead, which SetLimitedValue
        // then brings down to _maxValue.
        return Util::ConvertToInt(text);
    } catch (const std::exception&) { return std::numeric_limits<std::int64_t>::max(); }    // has more digits than that
}

}    // namespace

void InputFieldFormatter::Describe(engine::Fields& fields) {
    fields.Value("minValue", _minValue, engine::Need::Optional);
    fields.Value("maxValue", _maxValue, engine::Need::Optional);
    fields.Link("iField", iField);
    fields.Listeners("onNumberChanged", onNumberChanged);
    fields.Operation("OnValueChanged", this, &InputFieldFormatter::OnValueChanged);
    fields.Operation("OnEndEdit", this, &InputFieldFormatter::OnEndEdit);
}

void InputFieldFormatter::OnValueChanged(const std::string& value) {
    // An emptied field is left alone here, but OnEndEdit takes it as 0 and raises it to the
    // minimum, 99 by default.
    if (!value.empty()) SetValue(NumberIn(value));
}

void InputFieldFormatter::SetValue(std::int64_t number) {
    iField->SetText(number == 0 ? std::string() : Util::NumberToString(number));
}

void InputFieldFormatter::OnEndEdit(const std::string& value) { SetLimitedValue(NumberIn(value)); }

void InputFieldFormatter::SetLimitedValue(std::int64_t number) {
    const std::int64_t limited = std::min(std::max(number, _minValue), _maxValue);
    onNumberChanged.Raise(limited);
    SetValue(limited);
}

}    // namespace Tessaro
