#pragma once
#include <optional>
#include <string>

#include "engine/input/input.h"
#include "engine/scene/listeners.h"
#include "engine/ui/text.h"

namespace engine {

// Where the player writes. Editing begins with a press on it, and ends with Enter, a press elsewhere or when it is
// hidden or switched off. Its node needs something that can be hit.
class InputField : public Component, public PointerDownHandler {
public:
    const std::string& GetText() const { return text->GetText(); }
    void SetText(std::string value);    // no event, as the player didn't write it
    void SetLimit(int units) { limit = units; }
    void MoveCaretToEnd();

    bool IsEditing() const { return static_cast<bool>(_onKey); }
    void Edit();
    void EndEdit();
    Listeners<std::string> onChanged;    // after each edit
    Listeners<std::string> onEndEdit;
    Listeners<> onSubmit;    // after Enter

    void OnPointerDown(const PointerEvent& event) override;
    void OnCreated() override;
    void OnDisabled() override { EndEdit(); }
    void OnLateUpdate(float seconds) override;
    void Describe(Fields& fields) override;

private:
    void Write(std::string_view typed);
    void HandleKey(Key key);
    void Replace(std::size_t from, std::size_t to, std::string_view with);
    void Show();

    Ref<Text> text;
    Ref<Node> placeholder;    // there while it is empty
    Ref<Node> focus;          // there while it is edited
    bool digits = false;
    bool keepsLineBreaks = false;    // then Enter writes one
    bool staysOnSubmit = false;      // Enter doesn't end the editing: the next message may follow
    int limit = 0;                   // 16-bit units; 0 is none

    std::size_t _caret = 0;    // characters in front of it
    double _caretSince = 0;    // when it moved last: it blinks from there on
    Vec2 _shift;               // of a text that is longer or higher than its rectangle
    Subscription _onKey, _onTyped, _onPress;
};

}    // namespace engine
