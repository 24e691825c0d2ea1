#include "engine/ui/input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/render/camera.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

std::size_t CountCharacters(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t position = 0; position < text.size(); ++count) NextCharacter(text, position);
    return count;
}

std::size_t ByteOf(std::string_view text, std::size_t character) {
    std::size_t position = 0;
    for (; character > 0 && position < text.size(); --character) NextCharacter(text, position);
    return position;
}

}    // namespace

// --- the text

void InputField::SetText(std::string value) {
    text->SetText(std::move(value));
    _caret = std::min(_caret, CountCharacters(GetText()));
    Show();
}

void InputField::MoveCaretToEnd() { _caret = CountCharacters(GetText()); }

void InputField::Replace(std::size_t from, std::size_t to, std::string_view with) {
    std::string changed = GetText();
    const std::size_t start = ByteOf(changed, from);
    changed.replace(start, ByteOf(changed, to) - start, with);
    if (changed == GetText()) return;
    _caret = from + CountCharacters(with);
    SetText(std::move(changed));
    onChanged.Raise(GetText());
}

void InputField::Write(std::string_view typed) {
    const std::string sound = RepairUtf8(typed);
    std::string taken;
    for (std::size_t position = 0; position < sound.size();) {
        const char32_t character = NextCharacter(sound, position);
        const bool fits = digits ? character >= '0' && character <= '9' : character >= ' ' && character != 0x7F;
        if (fits || (keepsLineBreaks && character == '\n')) AppendUtf8(taken, character);
    }
    if (limit > 0) taken = CutUtf16(taken, std::max(0, limit - static_cast<int>(Utf16Length(GetText()))));
    Replace(_caret, _caret, taken);
}

// --- editing

void InputField::Edit() {
    if (IsEditing() || !IsActive()) return;
    _onKey = input.KeyDown.Subscribe([this](Key key) { HandleKey(key); });
    _onTyped = input.Typed.Subscribe([this](std::string_view typed) { Write(typed); });
    _onPress = input.PressedOn.Subscribe([this](const Node* hit) {
        if (!hit || !hit->IsInside(GetNode())) EndEdit();
    });
    MoveCaretToEnd();
    Show();
}

void InputField::EndEdit() {
    if (!IsEditing()) return;
    for (Subscription* ended : {&_onKey, &_onTyped, &_onPress}) ended->Cancel();
    Show();
    onEndEdit.Raise(GetText());
}

void InputField::HandleKey(Key key) {
    const std::size_t end = CountCharacters(GetText());
    _caretSince = clock.UnscaledTime();
    switch (key) {
        case Key::Enter:
            if (keepsLineBreaks) return Write("\n");
            if (!staysOnSubmit) EndEdit();
            return onSubmit.Raise();
        case Key::Backspace:
            if (_caret > 0) Replace(_caret - 1, _caret, "");
            break;
        case Key::Delete:
            if (_caret < end) Replace(_caret, _caret + 1, "");
            break;
        case Key::Left:
            if (_caret > 0) --_caret;
            break;
        case Key::Right:
            if (_caret < end) ++_caret;
            break;
        case Key::Home: _caret = 0; break;
        case Key::End: _caret = end; break;
        default: break;
    }
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Edit();
    const auto place = text->GetRectangle().FromWorld(camera.ToWorld(event.position));
    if (!place) return;
    // The nearest gap between two letters, of the nearest line.
    const std::size_t end = CountCharacters(GetText());
    std::pair nearest(INFINITY, INFINITY);
    for (std::size_t letter = 0; letter <= end; ++letter) {
        const Rect caret = text->CaretAt(letter);
        const std::pair distance(std::abs(caret.Center().y - place->y), std::abs(caret.x - place->x));
        if (distance >= nearest) continue;
        nearest = distance;
        _caret = letter;
    }
    _caretSince = clock.UnscaledTime();
}

void InputField::Show() {
    _caretSince = clock.UnscaledTime();
    if (placeholder) placeholder->SetActive(GetText().empty());
    if (focus) focus->SetActive(IsEditing());
}

void InputField::OnLateUpdate(float) {
    const bool isOn = std::fmod(clock.UnscaledTime() - _caretSince, 1) < 0.5;
    text->ShowCaret(IsEditing() && isOn ? std::optional(_caret) : std::nullopt);

    // What is written has to be seen; else the beginning.
    const Rect area = text->GetRectangle().Area(), first = text->CaretAt(0),
               last = text->CaretAt(CountCharacters(GetText()));
    const Rect caret = IsEditing() ? text->CaretAt(_caret) : first;
    Vec2 shift;
    if (last.Right() - first.x > area.width) {
        const float seen = std::min(std::max(_shift.x, area.x - caret.x), area.Right() - caret.Right());
        shift.x = std::clamp(seen, area.Right() - last.Right(), area.x - first.x);
    }
    if (last.y < first.y && last.y < area.y) {    // it wraps, and has more lines than there is room for
        const float seen = std::min(std::max(_shift.y, area.y - caret.y), area.Top() - caret.Top());
        shift.y = std::clamp(seen, 0.f, area.y - last.y);
    }
    if (shift == _shift) return;
    text->GetRectangle().SetAnchoredPosition(text->GetRectangle().AnchoredPosition() + shift - _shift);
    _shift = shift;
}

void InputField::OnCreated() { Show(); }

void InputField::Describe(Fields& fields) {
    fields.Link("text", text);
    fields.Link("placeholder", placeholder, Need::Optional);
    fields.Link("focus", focus, Need::Optional);
    fields.Value("digits", digits, Need::Optional);
    fields.Value("keepsLineBreaks", keepsLineBreaks, Need::Optional);
    fields.Value("staysOnSubmit", staysOnSubmit, Need::Optional);
    fields.Value("limit", limit, Need::Optional);
    fields.Listeners("onChanged", onChanged);
    fields.Listeners("onEndEdit", onEndEdit);
    fields.Listeners("onSubmit", onSubmit);
}

}    // namespace engine
