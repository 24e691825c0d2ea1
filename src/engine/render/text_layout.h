#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/render/rich_text.h"
#include "engine/render/writing.h"
#include "engine/scene/theme.h"

namespace engine {

class FontFace;
class Painter;

// What <sprite="icons" index=N> puts into a text.
struct TextIcon {
    std::string sprite;
    bool isDouble = false;    // two, one half behind the other
};
inline std::map<int, TextIcon> textIcons;    // by N; the game fills it at the start

struct TextStyle {
    FontStyle font;
    float unit = 1;    // length of an interface unit in the frame; all font sizes are in interface units
    // Where it stands in its area: 0, 0.5 or 1, from the lower left. With y = 0.5 its capital letters are in the
    // middle.
    Vec2 align{0.5f, 0.5f};
    bool wraps = true;
    bool ellipsis = false;              // for what doesn't fit; else it overflows
    float smallest = 0, largest = 0;    // with both the size is found: the largest that fits
};

// A text laid out over a rectangle, letter by letter.
class TextLayout {
public:
    struct Letter {
        char32_t character;
        bool visible;                   // blanks aren't
        std::array<Vec2, 4> corners;    // lower left, upper left, upper right, lower right
        float baseline;
    };

    void Arrange(RichText text, const TextStyle& style, Rect area);

    float FontSize() const { return _size; }    // interface units
    Rect Bounds() const { return _bounds; }     // of all lines
    // One for each character of the text without its marks, in order. Line breaks take no room, nor does what belongs
    // to the sign before it.
    const std::vector<Letter>& Letters() const { return _letters; }
    void SetCorners(std::size_t letter, const std::array<Vec2, 4>& corners);    // until the next Arrange
    const std::string* LinkAt(Vec2 place) const;                                // null where there is none
    Rect AreaOf(std::size_t letter) const;                                      // as high as its line
    Rect CaretAt(std::size_t letter) const;    // without width: in front of it, or behind the last

    void Draw(Painter& painter, Color color, Color shadow = {0, 0, 0, 0});    // the shadow falls straight down

private:
    struct Line;
    struct Glyph {
        float size = 0;    // in units of the frame
        Vec2 origin;
        float advance = 0;
        RichText::Piece piece = {};
        LetterForm form = {};
    };
    class Breaker;

    void Place(const RichText::Piece& piece, const LetterForm& form, float size, Vec2 origin, float advance);
    float TurnLine(std::size_t firstLetter, float width);    // gives back where the next letter would stand
    void FindShown(const Painter& painter);
    struct Ink;
    void DrawSharp(Painter& painter, const Ink& ink);
    void DrawFreely(Painter& painter, const Ink& ink, float pixelsPerUnit);
    void DrawPictures(Painter& painter, Color color);

    FontFace* _face = nullptr;
    float _size = 0;
    Rect _bounds;
    std::vector<Letter> _letters;
    std::vector<Glyph> _glyphs;         // one for each letter
    Glyph _end;                         // where the next one would stand
    std::vector<std::size_t> _shown;    // those that the clip may let through
    std::vector<LetterForm> _forms;
    std::vector<std::string> _links;
    bool _isEdited = false;
    bool _hasPictures = false;

    float _scale = 0;    // pixels of a unit when drawn last, and for how many frames in a row
    int _steadyFrames = 0;
};

}    // namespace engine
