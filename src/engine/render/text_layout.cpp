/*
 * Breaks a rich text into lines, places its letters and draws them. Arrange comes first: it finds
 * the forms, chooses a size, has Breaker find the lines and fills _letters and _glyphs in step, so
 * that one index serves both. Breaker measures at one fixed size, which lets Arrange try several.
 * Draw lists the letters within the window in _shown, then takes them to whole pixels when the
 * text is upright and steady, or through their transformed corners otherwise. Pictures come last,
 * as sprites.
 */
#include "engine/render/text_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/render/font_face.h"
#include "engine/render/painter.h"

namespace engine {
namespace {

using Piece = RichText::Piece;

constexpr char32_t Dots = 0x2026;
// At size 20 a picture is 23 high and wide, and a double one 33 wide.
constexpr float PictureSize = 1.15f, SecondPicture = 0.5f;    // parts of the font's size

// An unknown picture gets an empty icon: it still takes up room in the line, but DrawPictures
// passes over it.
const TextIcon& IconOf(const Piece& piece) {
    static const TextIcon none;
    const auto found = textIcons.find(piece.picture);
    return found == textIcons.end() ? none : found->second;
}

// The line separator leaves the paragraph as it is: all its lines run the same way.
bool EndsLine(char32_t character) { return character == '\n' || character == 0x2028; }
bool IsBlank(char32_t character) { return character == ' ' || character == '\t' || character == 0x3000; }

}    // namespace

// A range of pieces without the one at `to`. The width leaves out blanks at the end, so they don't
// push aligned text aside.
struct TextLayout::Line {
    std::size_t from, to;
    float width;
    float size;    // the largest in it
    bool hasDots = false;
};

// Measures pieces at one size, and finds the lines.
class TextLayout::Breaker {
public:
    // Keeps references, so the pieces, forms and style must outlive it. The size is multiplied by
    // the style's unit here, and so is all that is measured with it.
    Breaker(const std::vector<Piece>& pieces, const std::vector<LetterForm>& forms, FontFace& face,
            const TextStyle& style, float size)
        : _pieces(pieces), _forms(forms), _face(face), _style(style), _size(size * style.unit) {}

    // A piece with its own size keeps it while Arrange tries others for the rest.
    float SizeOf(const Piece& piece) const { return piece.size ? *piece.size * _style.unit : _size; }
    float Advance(std::size_t index) const {
        const Piece& piece = _pieces[index];
        const LetterForm& form = _forms[index];
        const float size = SizeOf(piece);
        switch (piece.character) {
            case RichText::Space: return piece.space * _style.unit;
            case RichText::Picture: return size * (PictureSize + (IconOf(piece).isDouble ? SecondPicture : 0));
            // Four blanks wide wherever it stands; there are no tab stops.
            case '\t': return 4 * size * _face.Measure(' ').advance;
            // A character without a face takes no room.
            default: return form.face ? size * form.face->Measure(form.character).advance : 0;
        }
    }
    // Pairs count only within one line, face, size and level, and only where the text runs right.
    // The first letter of a line has no partner, even if one stands before it in the text.
    float Kerning(std::size_t piece, std::size_t lineStart) const {    // before it
        if (piece == lineStart) return 0;
        const Piece &first = _pieces[piece - 1], &second = _pieces[piece];
        const LetterForm &left = _forms[piece - 1], &right = _forms[piece];
        const auto isLetter = [](char32_t character) {
            return character != RichText::Picture && character != RichText::Space;
        };
        if (!isLetter(first.character) || !isLetter(second.character) || SizeOf(first) != SizeOf(second)) return 0;
        if (!left.face || left.face != right.face || left.level != right.level || left.RunsLeft()) return 0;
        return SizeOf(second) * left.face->Kerning(left.character, right.character);
    }

    // `splitsWords` tells whether one was wider than the limit.
    std::vector<Line> Break(float limit, bool& splitsWords) const {
        // `x` counts all advances, `width` stops at the last letter that isn't blank. Take "ab cd"
        // with letters of 10, a blank of 5 and a limit of 30: "c" would end at 35, so the line
        // closes with a width of 20 and "c" begins the next.
        std::vector<Line> lines;
        splitsWords = false;
        std::size_t start = 0, wrap = 0;    // where the next line would begin; 0 is nowhere
        float x = 0, width = 0, widthAtWrap = 0;
        const auto end = [&](std::size_t to, float lineWidth, std::size_t next) {
            // An empty line has no piece to take its height from and gets the text's size.
            float size = to == start ? _size : 0;
            for (std::size_t i = start; i < to; i++) size = std::max(size, SizeOf(_pieces[i]));
            lines.push_back({start, to, lineWidth, size});
            start = next;
            wrap = 0;
            x = width = 0;
        };
        for (std::size_t i = 0; i < _pieces.size(); i++) {
            const char32_t character = _pieces[i].character;
            // The break itself belongs to neither line. A text that ends with one gets an empty
            // last line, where the caret can stand.
            if (EndsLine(character)) {
                end(i, width, i + 1);
                continue;
            }
            const float advance = Advance(i), next = x + Kerning(i, start) + advance;
            // Blanks may stand out over the limit, and marks without an advance stay with their
            // letter. `i > start` leaves at least one piece in each line; without it a letter
            // wider than the limit would be tried for ever. The factor allows for rounding.
            if (!IsBlank(character) && advance > 0 && next > limit * 1.0001f && i > start) {
                if (!wrap) splitsWords = true;
                if (wrap) end(wrap, widthAtWrap, wrap);
                else end(i, width, i);
                // `start` is at least 1 here, as the line just closed wasn't empty, so this can't
                // fall below zero.
                i = start - 1;    // once more, in the new line
                continue;
            }
            x = next;
            if (!IsBlank(character)) width = x;
            // A line may end behind a blank or a hyphen, so the hyphen stays on the upper line and
            // counts in its width. The index is at least 1, which leaves 0 free for "nowhere".
            if (IsBlank(character) || character == '-') wrap = i + 1, widthAtWrap = width;
        }
        // Done even without pieces, so there is always a first line; Height and Arrange use it
        // unasked.
        end(_pieces.size(), width, 0);
        if (lines.size() == 1 && lines[0].width > limit) splitsWords = true;    // a single letter
        return lines;
    }

    float LineStep(const Line& line) const { return line.size * _style.font.lineHeight; }
    // Only the first line counts in full. Each further one adds its own step: at size 10 and a
    // line height of 1.2 that is 12.
    float Height(const std::vector<Line>& lines) const {
        float height = lines[0].size * (FontFace::Ascent + FontFace::Descent);
        for (std::size_t i = 1; i < lines.size(); i++) height += LineStep(lines[i]);
        return height;
    }

    // Ends the line so that three dots have room behind it.
    void AddDots(Line& line, float limit) const {
        // With a limit of 100 and dots of 12, letters stay as long as they end by 88. Blanks left
        // in front of the dots go too. If not even one letter has room, the dots stand alone.
        const float dots = _size * _face.Measure(Dots).advance;
        float x = 0;
        line.hasDots = true;
        line.width = 0;
        for (std::size_t i = line.from; i < line.to; i++) {
            x += Kerning(i, line.from) + Advance(i);
            if (x + dots > limit) {
                line.to = i;
                break;
            }
            line.width = x;
        }
        while (line.to > line.from && IsBlank(_pieces[line.to - 1].character)) line.width -= Advance(--line.to);
        line.width += dots;
    }

private:
    const std::vector<Piece>& _pieces;
    const std::vector<LetterForm>& _forms;
    FontFace& _face;
    const TextStyle& _style;
    float _size;
};

void TextLayout::Arrange(RichText text, const TextStyle& style, Rect area) {
    _letters.clear();
    _glyphs.clear();
    // Measuring needs only the pieces, so the links can move out already.
    _links = std::move(text.links);
    _isEdited = _hasPictures = false;
    _size = style.font.size;
    _bounds = {area.x, area.y, 0, 0};
    _face = &FontFace::Find(style.font.family, style.font.weight);

    const bool someRunLeft = FindForms(text.pieces, *_face, _forms);
    // One more than the pieces, as the last line may get dots without losing a letter.
    _letters.reserve(text.pieces.size() + 1);
    _glyphs.reserve(text.pieces.size() + 1);
    // Without wrapping only line breaks in the text end a line.
    const float limit = style.wraps ? area.width : 1e9f;
    if (style.smallest > 0 && style.largest >= style.smallest) {
        // No word may be split, and height and width must both fit. The width is asked for
        // separately because the limit says nothing when the text doesn't wrap.
        const auto fits = [&](float size) {
            bool splitsWords;
            const Breaker breaker(text.pieces, _forms, *_face, style, size);
            const std::vector<Line> lines = breaker.Break(limit, splitsWords);
            return !splitsWords && breaker.Height(lines) <= area.height * 1.0001f &&
                   std::all_of(lines.begin(), lines.end(),
                               [&](const Line& line) { return line.width <= area.width * 1.0001f; });
        };
        // A search by halves, which takes it that whatever is smaller than a fitting size fits
        // too. From 10 to 12 there are 8 steps, so `tooLarge` starts at 9 and the first try is
        // step 4, size 11.
        constexpr float step = 0.25f;
        // Steps above the smallest.
        int fitting = 0, tooLarge = static_cast<int>((style.largest - style.smallest) / step) + 1;
        // Tried by itself, as it needn't lie on a step: from 10 to 12.1 the steps end at 12.
        if (fits(style.largest)) {
            _size = style.largest;
        } else {
            while (tooLarge - fitting > 1) {
                const int middle = (fitting + tooLarge) / 2;
                (fits(style.smallest + middle * step) ? fitting : tooLarge) = middle;
            }
            // If no step fitted, this is the smallest size, taken without a test.
            _size = style.smallest + fitting * step;
        }
    }

    bool splitsWords;
    const Breaker breaker(text.pieces, _forms, *_face, style, _size);
    std::vector<Line> lines = breaker.Break(limit, splitsWords);
    // Lines that don't fit the height go first, but one stays. Then dots go to lines that are too
    // wide, and to the last one if any were dropped after it.
    if (style.ellipsis) {
        const std::size_t count = lines.size();
        while (lines.size() > 1 && breaker.Height(lines) > area.height * 1.0001f) lines.pop_back();
        for (Line& line : lines)
            if (line.width > area.width * 1.0001f || (&line == &lines.back() && lines.size() < count))
                breaker.AddDots(line, area.width);
    }

    const float height = breaker.Height(lines), ascent = lines[0].size * FontFace::Ascent, descent = height - ascent;
    const float toLast = descent - lines[0].size * FontFace::Descent;    // from the first baseline to the last
    // The first baseline, with y growing upwards. In the middle, what is centred runs from the top
    // of the first line's capitals to the last baseline, without accents and descenders: a single
    // line with capitals 7 high has its baseline 3.5 below the centre.
    float baseline = style.align.y == 0   ? area.y + descent
                     : style.align.y == 1 ? area.Top() - ascent
                                          : area.Center().y + (toLast - lines[0].size * _face->Capitals()) / 2;
    float left = 1e9f, right = -1e9f;
    // Taken before the loop moves the baseline down.
    const float top = baseline + ascent;
    for (const Line& line : lines) {
        if (&line != &lines[0]) baseline -= breaker.LineStep(line);
        float x = area.x + (area.width - line.width) * style.align.x;
        left = std::min(left, x);
        right = std::max(right, x + line.width);
        const std::size_t firstLetter = _letters.size();
        for (std::size_t i = line.from; i < line.to; i++) {
            const Piece& piece = text.pieces[i];
            const float advance = breaker.Advance(i);
            x += breaker.Kerning(i, line.from);
            Place(piece, _forms[i], breaker.SizeOf(piece), {x, baseline}, advance);
            x += advance;
        }
        if (line.hasDots) {
            const float size = _size * style.unit;
            // The dots take the paragraph's direction, so that TurnLine puts them where the line
            // ends. An empty last line may begin behind the last form.
            const std::int8_t paragraph = line.from < _forms.size() ? _forms[line.from].paragraph : 0;
            Place(Piece{Dots}, {_face, Dots, paragraph, paragraph}, size, {x, baseline},
                  size * _face->Measure(Dots).advance);
        }
        // TurnLine needs at least one letter.
        if (someRunLeft && _letters.size() > firstLetter) x = TurnLine(firstLetter, line.width);
        const bool endsWithBreak = line.to < text.pieces.size() && EndsLine(text.pieces[line.to].character);
        // Gives the break a letter without width. So, as long as no dots cut the text, letters and
        // pieces have the same indices and CaretAt finds a place in front of the break.
        if (endsWithBreak && !line.hasDots) Place(text.pieces[line.to], _forms[line.to], line.size, {x, baseline}, 0);
        // Each line overwrites it; the last one's end stays for a caret behind the text.
        _end = {line.size, {x, baseline}};
    }
    if (!_letters.empty()) _bounds = {left, top - height, right - left, height};
}

// Records a letter even when there is nothing to see. Spaces, breaks and characters without a face
// keep an empty ink and are marked invisible.
void TextLayout::Place(const Piece& piece, const LetterForm& form, float size, Vec2 origin, float advance) {
    Rect ink;
    if (piece.character == RichText::Picture) {
        // Centred on the capitals: at size 20 with capitals of 0.7, a picture reaches from 4.5
        // below the baseline to 18.5 above it.
        ink = {origin.x, origin.y + size * (_face->Capitals() - PictureSize) / 2, advance, size * PictureSize};
        _hasPictures = true;
    } else if (piece.character != RichText::Space && !EndsLine(piece.character) && form.face) {
        const FontFace::Measures& measures = form.face->Measure(form.character);
        ink = {origin.x + size * measures.left, origin.y + size * measures.bottom,
               size * (measures.right - measures.left), size * (measures.top - measures.bottom)};
    }
    const bool isVisible = !IsBlank(form.character) && ink.width > 0 && ink.height > 0;
    // The corners go from the lower left by the upper left and upper right to the lower right. The
    // drawing methods count on this order.
    _letters.push_back(
        {piece.character,
         isVisible,
         {Vec2{ink.x, ink.y}, Vec2{ink.x, ink.Top()}, Vec2{ink.Right(), ink.Top()}, Vec2{ink.Right(), ink.y}},
         origin.y});
    _glyphs.push_back({size, origin, advance, piece, form});
}

// Arrange has set the letters from left to right in the order of the text. This moves them to the
// order in which they are seen, each with the gap that kerning left in front of it, and returns
// where the line ends for a reader.
float TextLayout::TurnLine(std::size_t firstLetter, float width) {
    const std::span<Glyph> line = std::span(_glyphs).subspan(firstLetter);
    std::u32string text;
    std::vector<std::int8_t> levels;
    std::vector<float> gaps;    // in front of them
    float x = line[0].origin.x, end = x;
    for (const Glyph& glyph : line) {
        text += glyph.piece.character;
        levels.push_back(glyph.form.level);
        gaps.push_back(glyph.origin.x - end);
        end = glyph.origin.x + glyph.advance;
    }
    const int paragraph = line[0].form.paragraph;
    // With advances of 110 in all and a width of 100, the start moves 10 to the left, so that the
    // visible part stays within its place.
    if (paragraph) x -= end - x - width;    // blanks at the end of the line stand out on the left
    // Gives indices into the line, from the leftmost letter on.
    for (const int i : OrderLine(text, levels, paragraph)) {
        const float shift = x + gaps[i] - line[i].origin.x;
        line[i].origin.x += shift;
        for (Vec2& corner : _letters[firstLetter + i].corners) corner.x += shift;
        x = line[i].origin.x + line[i].advance;
    }
    for (std::size_t i = 0; i < line.size(); i++) line[i].form.level = levels[i];
    const Glyph& last = line.back();
    // Text that runs left ends at the last letter's left edge.
    return last.form.RunsLeft() ? last.origin.x : last.origin.x + last.advance;
}

// Moves only what is drawn: AreaOf, CaretAt and LinkAt go on using the place from Arrange. The
// mark lasts until the next Arrange; it rules out sharp drawing and keeps the letter from being
// left out as outside the window.
void TextLayout::SetCorners(std::size_t letter, const std::array<Vec2, 4>& corners) {
    _letters.at(letter).corners = corners;
    _isEdited = true;
}

Rect TextLayout::AreaOf(std::size_t letter) const {
    const Glyph& glyph = _glyphs.at(letter);
    return {glyph.origin.x, glyph.origin.y - glyph.size * FontFace::Descent, glyph.advance,
            glyph.size * (FontFace::Ascent + FontFace::Descent)};
}

Rect TextLayout::CaretAt(std::size_t letter) const {
    // Before the first Arrange there is no font and no end to measure from.
    if (!_face) return _bounds;
    const Glyph& next = letter < _glyphs.size() ? _glyphs[letter] : _end;
    // The caret stands where reading enters the letter, which is its right edge if it runs left.
    const float x = next.form.RunsLeft() ? next.origin.x + next.advance : next.origin.x;
    return {x, next.origin.y - next.size * FontFace::Descent, 0, next.size * (FontFace::Ascent + FontFace::Descent)};
}

// The result points into the layout and holds until the next Arrange.
const std::string* TextLayout::LinkAt(Vec2 place) const {
    for (std::size_t i = 0; i < _glyphs.size(); i++)
        if (_glyphs[i].piece.link >= 0 && AreaOf(i).Contains(place)) return &_links[_glyphs[i].piece.link];
    return nullptr;
}

namespace {

// Letters of one page at a time, placed in pixels.
class Batch {
public:
    explicit Batch(Painter& painter) : _painter(painter) {}
    // Draws what is still waiting, so a shadow's letters are out before those of the text begin.
    ~Batch() { Flush(); }
    // `part` of the page over a rectangle given by a corner and two sides.
    void Add(const std::shared_ptr<Texture>& page, Rect part, Vec2 corner, Vec2 right, Vec2 up, Color color) {
        // The waiting corners belong to the old page and must go before it is replaced.
        if (page != _page) Flush();
        _page = page;
        const Painter::Corner a{corner, part.Position(), color}, b{corner + right, {part.Right(), part.y}, color},
            c{corner + right + up, {part.Right(), part.Top()}, color}, d{corner + up, {part.x, part.Top()}, color};
        _corners.insert(_corners.end(), {a, b, c, c, d, a});
    }

private:
    void Flush() {
        if (!_corners.empty()) _painter.TrianglesInPixels(*_page, _corners);
        _corners.clear();
    }
    Painter& _painter;
    std::shared_ptr<Texture> _page;
    std::vector<Painter::Corner> _corners;
};

}    // namespace

struct TextLayout::Ink {
    Color color;
    bool isShadow = false;

    // A shadow has one color for all letters. Glyphs that bring their own colors take over only
    // the opacity. Otherwise a piece's color wins, and opacities multiply: 0.5 in a text of 0.5
    // gives 0.25.
    Color For(const Glyph& glyph) const {
        const std::optional<Color>& own = glyph.piece.color;
        if (isShadow) return color;
        if (glyph.form.face->IsInColor()) return Color().WithAlpha(color.a * (own ? own->a : 1));
        return own ? own->WithAlpha(own->a * color.a) : color;
    }
    // Downwards by a sixteenth of the size: 2 for a letter of 32.
    Vec2 Shift(const Glyph& glyph) const { return {0, isShadow ? -glyph.size / 16 : 0}; }
};

void TextLayout::Draw(Painter& painter, Color color, Color shadow) {
    if (_letters.empty()) return;
    const Matrix toPixels = painter.ToPixels();
    const float scale = Length(toPixels.y.XY());
    // Written this way round, it also stops a scale that is not a number. The logarithm below
    // needs one above zero.
    if (!(scale > 0)) return;
    FindShown(painter);

    // While a text grows or shrinks, letters of a near size are good enough.
    const bool isSteady = std::abs(scale - _scale) < 0.001f * scale;
    // The first drawing counts as steady at once. After a change of scale, the third steady frame
    // in a row is the first exact one.
    _steadyFrames = _scale == 0 ? 3 : isSteady ? _steadyFrames + 1 : 0;
    _scale = scale;
    const bool isExact = _steadyFrames >= 3 || painter.IsStill();
    const bool isLarge = std::any_of(_glyphs.begin(), _glyphs.end(),
                                     [&](const Glyph& glyph) { return glyph.size * scale > FontFace::LargestSize; });
    const auto isZero = [&](float value) { return std::abs(value) < 1e-4f * scale; };
    // Whole pixels suit only text that is neither turned, mirrored nor stretched to one side.
    const bool isSharp = isExact && !isLarge && !_isEdited && isZero(toPixels.x.y) && isZero(toPixels.y.x) &&
                         isZero(toPixels.x.x - toPixels.y.y) && toPixels.y.y > 0;
    const auto draw = [&](const Ink& ink) {
        // Until the scale is steady it is rounded up to a half power of two, so 1.3 becomes 1.41
        // and 1.5 becomes 2. A growing text then asks for few sizes, and its glyphs are shrunk
        // rather than enlarged.
        if (isSharp) DrawSharp(painter, ink);
        else DrawFreely(painter, ink, isExact ? scale : std::exp2(std::ceil(std::log2(scale) * 2) / 2));
    };
    if (shadow.a > 0) draw({shadow.WithAlpha(shadow.a * color.a), /*isShadow=*/true});
    draw({color});
    if (_hasPictures) DrawPictures(painter, color);
}

// Accents, hooks and shadows stand out of a letter's area, by less than half its height. Letters that were moved may be
// anywhere.
void TextLayout::FindShown(const Painter& painter) {
    const Matrix toPixels = painter.ToPixels();
    const float scale = std::max(Length(toPixels.x), Length(toPixels.y));
    const Rect window = painter.Window();
    _shown.clear();
    for (std::size_t i = 0; i < _letters.size(); i++) {
        // What gets past this has ink, and is a picture or has a face. The drawing methods rely on
        // it when they use the face and divide by the ink's size.
        if (!_letters[i].visible) continue;
        const Rect area = AreaOf(i);
        const Vec2 middle = toPixels.Point(area.Center()).XY();
        // Generous enough for any rotation: a letter area of 10 x 20 at scale 2 reaches 100 pixels
        // to each side of its middle.
        const float reach = scale * (area.width + 2 * area.height);
        const Rect around{middle.x - reach, middle.y - reach, 2 * reach, 2 * reach};
        if (_isEdited || around.Overlaps(window)) _shown.push_back(i);
    }
}

// On whole pixels, quarters of them along the line.
void TextLayout::DrawSharp(Painter& painter, const Ink& ink) {
    const Matrix toPixels = painter.ToPixels();
    Batch batch(painter);
    for (const std::size_t i : _shown) {
        const Glyph& glyph = _glyphs[i];
        if (glyph.piece.character == RichText::Picture) continue;
        const Vec2 origin = toPixels.Point(glyph.origin + ink.Shift(glyph)).XY();
        const int phases = glyph.form.face->IsInColor() ? 1 : FontFace::Phases;
        // The mask needs a power of two. With four phases, 10.3 becomes 41 quarters: pixel 10,
        // phase 1. It also holds left of zero, where -0.3 becomes pixel -1, phase 3.
        const int place = static_cast<int>(std::lround(origin.x * phases)), phase = place & (phases - 1);
        const FontFace::Glyph& drawn =
            glyph.form.face->Draw(glyph.form.character, glyph.size * toPixels.y.y, phase, painter.IsStill());
        if (!drawn.page) continue;
        const Vec2 corner = Vec2{static_cast<float>((place - phase) / phases), std::round(origin.y)} + drawn.offset;
        batch.Add(drawn.page, drawn.part, corner, {drawn.size.x, 0}, {0, drawn.size.y}, ink.For(glyph));
    }
}

void TextLayout::DrawFreely(Painter& painter, const Ink& ink, float pixelsPerUnit) {
    const Matrix toPixels = painter.ToPixels();
    Batch batch(painter);
    for (const std::size_t i : _shown) {
        const Glyph& glyph = _glyphs[i];
        const auto& [lowerLeft, upperLeft, upperRight, lowerRight] = _letters[i].corners;
        if (glyph.piece.character == RichText::Picture) continue;
        // Larger letters are drawn at the largest size and stretched.
        const float pixels = std::min(glyph.size * pixelsPerUnit, FontFace::LargestSize);
        const FontFace::Glyph& drawn = glyph.form.face->Draw(glyph.form.character, pixels, 0, painter.IsStill());
        if (!drawn.page) continue;
        // The page's part reaches a little beyond the ink, whose corners are known.
        const FontFace::Measures& measures = glyph.form.face->Measure(glyph.form.character);
        const Vec2 inkSize{measures.right - measures.left, measures.top - measures.bottom};
        // Where the part begins, in widths and heights of the ink. At 20 pixels with an offset of
        // 0 and ink from 0.05 to 0.55, this is -0.1: a tenth of the ink's width to the left of it.
        // A part 12 pixels wide then covers 1.2 widths.
        const Vec2 from{(drawn.offset.x / pixels - measures.left) / inkSize.x,
                        (drawn.offset.y / pixels - measures.bottom) / inkSize.y};
        // Sides taken from the corners let a letter that SetCorners moved turn, stretch or lean,
        // and the margin around its ink goes along.
        const Vec2 right = lowerRight - lowerLeft, up = upperLeft - lowerLeft;
        batch.Add(drawn.page, drawn.part,
                  toPixels.Point(lowerLeft + ink.Shift(glyph) + right * from.x + up * from.y).XY(),
                  toPixels.Direction(right * (drawn.size.x / pixels / inkSize.x)).XY(),
                  toPixels.Direction(up * (drawn.size.y / pixels / inkSize.y)).XY(), ink.For(glyph));
    }
}

void TextLayout::DrawPictures(Painter& painter, Color color) {
    for (const std::size_t i : _shown) {
        if (_glyphs[i].piece.character != RichText::Picture) continue;
        const auto& [name, isDouble] = IconOf(_glyphs[i].piece);
        if (name.empty()) continue;
        // Throws if the icon names art that can't be loaded.
        const SpritePtr sprite = GetSprite(name);
        const Vec2 corner = _letters[i].corners[0], size = _letters[i].corners[2] - corner;
        // The right one of a pair comes first and the left one covers its edge. At size 20 the
        // room is 33 x 23, so the right one stands 10 further on.
        for (const float x : {isDouble ? size.x - size.y : 0.f, 0.f}) {
            painter.DrawSprite(*sprite, {corner.x + x, corner.y, size.y, size.y}, SpriteDrawing::Simple,
                               Color().WithAlpha(color.a), 1);
            if (!isDouble) break;
        }
    }
}

}    // namespace engine
