#pragma once
#include <optional>
#include <string>

#include "engine/base/event.h"
#include "engine/render/text_layout.h"
#include "engine/texts/texts.h"
#include "engine/ui/graphic.h"

namespace engine {

// A text over its rectangle, laid out when it is drawn or asked about, so every answer is current.
class Text : public Graphic {
public:
    Text();    // lets hits through

    const std::string& GetText() const { return text; }
    void SetText(std::string value);    // forgets the key
    void SetKey(std::string value);     // follows the language
    // Whether marks in it take effect; Literal() makes a text from outside harmless.
    void SetRich(bool value);

    Color Shadow() const { return shadow; }
    void SetShadow(Color value) { shadow = value; }

    float FontSize() const;    // the one chosen, with automatic size
    void SetFontSize(float size);
    void SetAutomaticSize(bool value);    // as large as fits, up to the size that the view gave it

    Vec2 RenderedSize() const { return Bounds().Size(); }
    Rect Bounds() const;    // of all lines, in the rectangle's frame
    std::optional<std::string> LinkAt(Vec2 screen) const;
    Rect CaretAt(std::size_t letter) const;    // in front of it, or behind the last
    Rect AreaOf(std::size_t letter) const { return Laid().AreaOf(letter); }
    void ShowCaret(std::optional<std::size_t> letter) { _caret = letter; }
    void ShowSelection(std::size_t from, std::size_t to, Color background) { _selection = {from, to, background}; }

    // For effects that move letters: corners hold until the text changes or Rebuild is called.
    bool HasChanged() const;    // since the last Rebuild
    void Rebuild();
    const std::vector<TextLayout::Letter>& Letters() const { return Laid().Letters(); }
    void SetCorners(std::size_t letter, const std::array<Vec2, 4>& corners);

    Vec2 ContentSize() const override;
    float FitHeight();    // sets and returns its rectangle's height, so that a mask cuts nothing off
    void Draw(Painter& painter) override;
    void Describe(Fields& fields) override;
    void OnCreated() override;

private:
    void Show(std::string value);
    void Change();
    TextStyle Style() const;
    TextLayout& Laid() const;
    void DrawSelection(Painter& painter) const;

    std::string text;
    TextKey key;
    FontStyle font;
    Color shadow{0, 0, 0, 0};    // straight below the letters
    Place align = Place::Center;
    bool wrap = false;
    bool rich = false;
    bool ellipsis = false;
    bool shrink = false;
    float smallest = 10;
    float largest = 0;    // 0 is the font's own size

    mutable TextLayout _layout;
    mutable std::optional<Rect> _laidFor;    // null: to be laid out anew
    bool _hasChanged = true;
    std::optional<std::size_t> _caret;
    struct {
        std::size_t from = 0, to = 0;
        Color background;
    } _selection;
    Subscription _onLanguage;
};

}    // namespace engine
