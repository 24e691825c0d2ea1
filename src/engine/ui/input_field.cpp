#include "engine/ui/input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "engine/device/device.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

std::size_t CountCharacters(std::string_view text) {
    std::size_t count = 0;
    for (std::size_t position = 0; position < text.size(); ++count) NextCharacter(text, position);
    return count;
}

bool IsDigit(char32_t character) { return character >= '0' && character <= '9'; }
bool IsInvisible(char32_t c) { return c == 0x200B || c == 0x2060 || c == 0xFEFF; }    // not 0x200D, which joins emoji

// --- words: each part of a text is one, or a number, or blanks, or other signs

std::size_t PartEnd(std::string_view text, std::size_t start) {
    static const Regex part(R"((?x) [\s\p{Z}]++ | [^\s\p{Z}\p{L}\p{N}_]++ |
        (?: [\p{L}\p{N}\p{M}\p{Cf}_] | (?<=\p{N}) [.,] (?=\p{N}) | (?<=\p{L}) ['\x{2019}] (?=\p{L}) )++)");
    std::size_t end = start;
    SkipSign(text, end);
    return std::max(end, start + part.LengthAt(text, start));
}

bool IsBlankAt(std::string_view text, std::size_t place) { return IsWhiteSpace(NextCharacter(text, place)); }

std::size_t WordStartBefore(std::string_view text, std::size_t place) {
    std::size_t found = 0;
    for (std::size_t start = 0; start < place; start = PartEnd(text, start))
        if (!IsBlankAt(text, start)) found = start;
    return found;
}

std::size_t WordEndBehind(std::string_view text, std::size_t place) {
    for (std::size_t start = 0, end = 0; start < text.size(); start = end) {
        end = PartEnd(text, start);
        if (end > place && !IsBlankAt(text, start)) return end;
    }
    return text.size();
}

// --- the fields on the screen

bool CanBePressed(const InputField& field) {
    if (!field.IsActive()) return false;
    const Vec2 middle = Rectangle::Of(field.GetNode()).WorldArea().Center();
    const Component* hit = camera.Visible().Contains(middle) ? drawList.HitAt(middle) : nullptr;
    return hit && hit->GetNode().IsInside(field.GetNode());
}

// As a page is read: from the top, and in a row from the left.
void SortForReading(std::vector<InputField*>& fields) {
    const auto area = [](const InputField* field) { return Rectangle::Of(field->GetNode()).WorldArea(); };
    std::ranges::stable_sort(fields, std::greater(), [&](const InputField* field) { return area(field).Top(); });
    for (auto row = fields.begin(); row != fields.end();) {
        const float middle = area(*row).Center().y;
        const auto end = std::find_if(row, fields.end(), [&](const auto* each) { return area(each).Top() < middle; });
        std::stable_sort(row, end, [&](const auto* a, const auto* b) { return area(a).x < area(b).x; });
        row = end;
    }
}

}    // namespace

struct InputField::Stop {
    std::size_t place;
    Rect caret;
};

// --- the text

void InputField::SetText(std::string value) {
    if (value == GetText()) return;
    // Code groups the digits of a number while it is written: the caret stays between the same two.
    const std::string_view behind = std::string_view(GetText()).substr(_caret);
    auto digitsBehind = digits ? std::ranges::count_if(behind, IsDigit) : 0;
    text->SetText(std::move(value));
    std::size_t caret = GetText().size();
    for (; digitsBehind > 0; --digitsBehind) caret = Before(caret);
    Select(caret, caret);
    Show();
}

void InputField::Replace(Range range, std::string_view with) {
    std::string changed = GetText();
    changed.replace(range.from, range.to - range.from, with);
    const std::size_t caret = range.from + with.size();
    const bool isNew = changed != GetText();
    if (isNew) text->SetText(std::move(changed));
    Select(caret, caret);
    Show();
    if (isNew) onChanged.Raise(GetText());
}

void InputField::Write(std::string_view typed) {
    const std::string sound = ReplaceBreaks(RepairUtf8(typed), keepsLineBreaks ? '\n' : ' ');
    std::string taken;
    for (std::size_t position = 0; position < sound.size();) {
        char32_t character = NextCharacter(sound, position);
        if (character == '\t') character = ' ';
        const bool isText = character == '\n' || (character >= ' ' && character != 0x7F && !IsInvisible(character));
        if (digits ? IsDigit(character) : isText) AppendUtf8(taken, character);
    }
    const Range selected = Selected();
    if (limit > 0) {
        const std::string_view all = GetText();
        const std::size_t kept = Utf16Length(all.substr(0, selected.from)) + Utf16Length(all.substr(selected.to));
        taken = CutSigns(taken, std::max(0, limit - static_cast<int>(kept)));
    }
    if (!taken.empty()) Replace(selected, taken);
}

// --- places in it

std::size_t InputField::Behind(std::size_t place) const {
    const std::string& all = GetText();
    if (place < all.size()) SkipSign(all, place);
    while (digits && place < all.size() && !IsDigit(all[place])) ++place;
    return place;
}

std::size_t InputField::Before(std::size_t place) const {
    std::size_t before = 0;
    for (std::size_t next = 0; next < place; next = Behind(next)) before = next;
    return before;
}

std::size_t InputField::LetterAt(std::size_t place) const {
    return CountCharacters(std::string_view(GetText()).substr(0, place));
}

std::vector<InputField::Stop> InputField::Stops() const {
    const std::string_view all = GetText();
    std::vector<Stop> stops{{0, text->CaretAt(0)}};
    for (std::size_t place = 0, letter = 0; place < all.size();) {
        const std::size_t next = Behind(place);
        letter += CountCharacters(all.substr(place, next - place));
        place = next;
        stops.push_back({place, text->CaretAt(letter)});
    }
    return stops;
}

// Of the nearest line.
std::size_t InputField::Nearest(const std::vector<Stop>& stops, Vec2 point) {
    const auto distance = [&](const Stop& stop) {
        return std::pair(std::abs(stop.caret.Center().y - point.y), std::abs(stop.caret.x - point.x));
    };
    return std::ranges::min(stops, {}, distance).place;
}

std::size_t InputField::PlaceFor(Key key) const {
    const std::size_t end = GetText().size();
    const Rect caret = text->CaretAt(LetterAt(_caret));
    std::vector<Stop> stops = Stops();
    std::erase_if(stops, [&](const Stop& stop) {
        const float lines = (stop.caret.y - caret.y) / caret.height;    // how far above
        return key == Key::Up ? lines < 0.5f : key == Key::Down ? lines > -0.5f : std::abs(lines) > 0.5f;
    });
    if (stops.empty()) return key == Key::Up ? 0 : end;
    if (key == Key::Home) return stops.front().place;
    if (key == Key::End) return stops.back().place;
    return Nearest(stops, {_column.value_or(caret.x), caret.Center().y});
}

bool InputField::RunsToTheLeft() const {
    const auto placeOf = [&](Key key) { return text->CaretAt(LetterAt(PlaceFor(key))).x; };
    return placeOf(Key::End) < placeOf(Key::Home);
}

// --- editing

void InputField::Edit() {
    if (IsEditing() || !IsActive()) return;
    _onKey = input.KeyDown.Subscribe([this](Key key, Modifiers held) { HandleKey(key, held); });
    _onTyped = input.Typed.Subscribe([this](std::string_view typed) { Write(typed); });
    _onPress = input.PressedOn.Subscribe([this](const Node* hit) {
        if (!hit || !hit->IsInside(GetNode())) EndEdit();
    });
    Select(GetText().size(), GetText().size());
    Show();
}

void InputField::EndEdit() {
    if (!IsEditing()) return;
    for (Subscription* ended : {&_onKey, &_onTyped, &_onPress}) ended->Cancel();
    _drag.reset();
    Show();
    onEndEdit.Raise(GetText());
}

void InputField::HandleKey(Key key, Modifiers held) {
    if (key == Key::Other || key == Key::Escape) return;
    input.Take(key);    // so that the screen behind ignores it
    if (key == Key::Tab) return GoToNextField(held.shift);
    if ((key == Key::Left || key == Key::Right) && RunsToTheLeft()) key = key == Key::Left ? Key::Right : Key::Left;
    const std::string& all = GetText();
    const Range selected = Selected();
    const bool isSelected = selected.from < selected.to;
    const auto before = [&] { return held.control ? WordStartBefore(all, _caret) : Before(_caret); };
    const auto behind = [&] { return held.control ? WordEndBehind(all, _caret) : Behind(_caret); };
    const auto move = [&](std::size_t caret) { Select(held.shift ? _anchor : caret, caret); };
    const bool leavesSelection = isSelected && !held.shift && !held.control;
    switch (key) {
        case Key::Enter:
            if (keepsLineBreaks) return Write("\n");
            if (!staysOnSubmit) EndEdit();
            return onSubmit.Raise();
        case Key::Backspace: return Replace(isSelected ? selected : Range{before(), _caret}, "");
        case Key::Delete: return Replace(isSelected ? selected : Range{_caret, behind()}, "");
        case Key::Left: return move(leavesSelection ? selected.from : before());
        case Key::Right: return move(leavesSelection ? selected.to : behind());
        case Key::Home: return move(held.control ? 0 : PlaceFor(key));
        case Key::End: return move(held.control ? all.size() : PlaceFor(key));
        case Key::Up:
        case Key::Down: {
            const float column = _column.value_or(text->CaretAt(LetterAt(_caret)).x);
            move(PlaceFor(key));
            _column = column;
            return;
        }
        case Key::SelectAll: return Select(0, all.size());
        case Key::Copy:
        case Key::Cut:
            if (isSelected) device.SetClipboard(all.substr(selected.from, selected.to - selected.from));
            if (isSelected && key == Key::Cut) Replace(selected, "");
            return;
        case Key::Paste: return Write(device.Clipboard());
        default: return;
    }
}

// Wraps around. Fields covered by a popup are left out.
void InputField::GoToNextField(bool isBackwards) {
    std::vector<InputField*> fields;
    for (const auto& top : scenes.TopNodes())
        for (InputField* field : top->GetAllInChildren<InputField>())
            if (field == this || CanBePressed(*field)) fields.push_back(field);
    SortForReading(fields);
    if (isBackwards) std::ranges::reverse(fields);
    const auto next = std::ranges::find(fields, this) + 1;
    const Ref<InputField> found = next == fields.end() ? fields.front() : *next;
    if (found == this) return;
    EndEdit();
    if (found) found->Edit();    // unless EndEdit's listeners destroyed it
}

void InputField::Select(std::size_t anchor, std::size_t caret) {
    _anchor = anchor;
    _caret = caret;
    _pressed = Selected();
    _column.reset();
    _caretSince = clock.UnscaledTime();
}

// --- the pointer

std::optional<Vec2> InputField::ToText(Vec2 screen) const {
    return text->GetRectangle().FromWorld(camera.ToWorld(screen));
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Edit();
    if (digits) return Select(0, GetText().size());    // an amount is mostly replaced
    const auto point = ToText(event.position);
    if (!point) return;
    const std::size_t caret = Nearest(Stops(), *point);
    Select(caret, caret);
    if (const auto touch = input.GetTouch(); touch && touch->taps > 1) SelectWordAt(*point);
}

void InputField::SelectWordAt(Vec2 point) {
    const std::string& all = GetText();
    std::size_t sign = _caret;    // the pressed sign is behind the caret or before it
    if (sign > 0) {
        const Rect area = text->AreaOf(LetterAt(Before(sign)));
        if (sign == all.size() || (point.x >= area.x && point.x < area.Right())) sign = Before(sign);
    }
    for (std::size_t start = 0, end = 0; start < all.size(); start = end) {
        end = PartEnd(all, start);
        if (end > sign) return Select(start, end);
    }
}

void InputField::OnDrag(const PointerEvent& event) {
    const auto point = ToText(event.position);
    if (!point || !IsEditing()) return;
    _drag = event;
    _draggedAt = clock.UnscaledTime();
    const std::size_t caret = Nearest(Stops(), *point);
    const Range pressed = _pressed;    // stays selected: it may be a word, or the amount
    if (caret < pressed.from) Select(pressed.to, caret);
    else Select(pressed.from, std::max(caret, pressed.to));
    _pressed = pressed;
}

// --- how it looks

void InputField::Show() {
    _caretSince = clock.UnscaledTime();
    if (placeholder) placeholder->SetActive(GetText().empty());
    if (focus) focus->SetActive(IsEditing());
    ShowSelection();
}

void InputField::ShowSelection() {
    const Range selected = IsEditing() ? Selected() : Range{};
    text->ShowSelection(LetterAt(selected.from), LetterAt(selected.to), selection);
    const bool isOn = std::fmod(clock.UnscaledTime() - _caretSince, 1) < 0.5;
    const bool hasCaret = IsEditing() && isOn && selected.from == selected.to;
    text->ShowCaret(hasCaret ? std::optional(LetterAt(_caret)) : std::nullopt);
}

void InputField::OnLateUpdate(float) {
    constexpr double pause = 0.1;    // the text moves on under a pointer that is held still beyond its edge
    if (_drag && clock.UnscaledTime() - _draggedAt > pause) OnDrag(PointerEvent(*_drag));
    ShowSelection();

    // While editing the caret has to be visible, else the beginning.
    const Rect area = text->GetRectangle().Area(), first = text->CaretAt(0),
               last = text->CaretAt(CountCharacters(GetText()));
    const Rect caret = IsEditing() ? text->CaretAt(LetterAt(_caret)) : first;
    Vec2 shift;
    const float left = std::min({text->Bounds().x, first.x, last.x}),
                right = std::max({text->Bounds().Right(), first.Right(), last.Right()});
    if (right - left > area.width) {
        const float seen = std::min(std::max(_shift.x, area.x - caret.x), area.Right() - caret.Right());
        shift.x = std::clamp(seen, area.Right() - right, area.x - left);
    } else {    // blanks behind a Hebrew text at the left edge stand out
        shift.x = std::max(0.f, area.x - left);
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
    fields.Value("selection", selection);
    fields.Value("digits", digits, Need::Optional);
    fields.Value("keepsLineBreaks", keepsLineBreaks, Need::Optional);
    fields.Value("staysOnSubmit", staysOnSubmit, Need::Optional);
    fields.Value("limit", limit, Need::Optional);
    fields.Listeners("onChanged", onChanged);
    fields.Listeners("onEndEdit", onEndEdit);
    fields.Listeners("onSubmit", onSubmit);
}

}    // namespace engine
