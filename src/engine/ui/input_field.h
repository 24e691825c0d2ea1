#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/input.h"
#include "engine/scene/listeners.h"
#include "engine/ui/text.h"

namespace engine {

// Where the player writes. Editing begins with a press on it, and ends with Enter, a press elsewhere or when it is
// hidden or switched off. Tab goes on to the next field, and with Shift to the one before. Its node needs something
// that can be hit.
class InputField : public Component, public PointerDownHandler, public DragHandler, public DragEndHandler {
public:
    const std::string& GetText() const { return text->GetText(); }
    void SetText(std::string value);    // no event, as the player didn't write it
    void SetLimit(int units) { limit = units; }

    bool IsEditing() const { return static_cast<bool>(_onKey); }
    void Edit();
    void EndEdit();
    Listeners<std::string> onChanged;    // after each edit
    Listeners<std::string> onEndEdit;
    Listeners<> onSubmit;    // after Enter

    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override { _drag.reset(); }
    // A finger pulls the page, and so does the mouse until the field is edited.
    bool LeavesDrag() const override { return input.IsFinger() || !IsEditing(); }
    void OnCreated() override;
    void OnDisabled() override { EndEdit(); }
    void OnLateUpdate(float seconds) override;
    void Describe(Fields& fields) override;

private:
    // Places are byte offsets in the text. The caret stands between signs, and never in front of a separator between
    // digits.
    struct Range {
        std::size_t from = 0, to = 0;
    };
    struct Stop;
    std::size_t Behind(std::size_t place) const;
    std::size_t Before(std::size_t place) const;
    std::size_t LetterAt(std::size_t place) const;    // index as Text counts letters
    std::vector<Stop> Stops() const;
    static std::size_t Nearest(const std::vector<Stop>& stops, Vec2 point);
    std::size_t PlaceFor(Key key) const;    // Up, Down, Home or End
    bool RunsToTheLeft() const;             // the line with the caret, as Arabic
    std::optional<Vec2> ToText(Vec2 screen) const;

    void Write(std::string_view typed);
    void Replace(Range range, std::string_view with);
    void HandleKey(Key key, Modifiers held);
    void GoToNextField(bool isBackwards);
    Range Selected() const { return {std::min(_caret, _anchor), std::max(_caret, _anchor)}; }
    void Select(std::size_t anchor, std::size_t caret);
    void SelectWordAt(Vec2 point);
    void Show();
    void ShowSelection();

    Ref<Text> text;
    Ref<Node> placeholder;    // there while it is empty
    Ref<Node> focus;          // there while it is edited
    Color selection;          // behind what is selected
    bool digits = false;
    bool keepsLineBreaks = false;    // then Enter writes one
    bool staysOnSubmit = false;      // Enter doesn't end the editing: the next message may follow
    int limit = 0;                   // UTF-16 units; 0: no limit

    std::size_t _anchor = 0, _caret = 0;    // what lies between them is selected
    Range _pressed;                         // what was selected when a drag began
    std::optional<PointerEvent> _drag;      // the latest, until it ends
    double _draggedAt = 0;                  // when it came
    std::optional<float> _column;           // along which Up and Down go
    double _caretSince = 0;                 // when it moved last: it blinks from there on
    Vec2 _shift;                            // of a text that is longer or higher than its rectangle
    Subscription _onKey, _onTyped, _onPress;
};

}    // namespace engine
