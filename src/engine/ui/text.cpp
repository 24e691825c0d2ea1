/*
 * Holds a string, either set directly or looked up by a key, and lays it out only when an answer
 * or a drawing needs it. Changes go through Change, which drops the layout by emptying _laidFor.
 * Laid arranges it anew when that is empty or the rectangle's area has become another, and the
 * queries and Draw read from it. ContentSize measures with a layout of its own, so asking for it
 * does not disturb the one that is drawn.
 */
#include "engine/ui/text.h"

#include <algorithm>

#include "engine/render/camera.h"
#include "engine/render/font_face.h"
#include "engine/render/painter.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"

namespace engine {

Text::Text() {
    FromField("body", font);
    hittable = false;
}

// --- what it says

void Text::SetText(std::string value) {
    // The language subscription may outlive the key. It looks at the key when it is called, so an
    // empty one keeps this text.
    key = {};
    Show(std::move(value));
}

void Text::SetKey(std::string value) {
    key = {std::move(value)};
    Show(texts.Text(key.key));
    // Subscribed once only, as the handler reads whichever key is current.
    if (!_onLanguage)
        _onLanguage = texts.LanguageChanged.Subscribe([this] {
            if (!key.key.empty()) Show(texts.Text(key.key));
        });
}

void Text::Show(std::string value) {
    if (value == text) return;
    text = std::move(value);
    Change();
}

void Text::Change() {
    _laidFor.reset();
    _hasChanged = true;
    ContentChanged();
}

void Text::SetRich(bool value) {
    rich = value;
    Change();
}

// --- its size

float Text::FontSize() const { return shrink ? Laid().FontSize() : font.size; }

void Text::SetFontSize(float size) {
    if (size == font.size) return;
    // The first change keeps the size from before as the limit for automatic size. With a font of
    // 40 set to 24, automatic size may still grow to 40.
    if (largest == 0) largest = font.size;
    font.size = size;
    Change();
}

void Text::SetAutomaticSize(bool value) {
    if (value == shrink) return;
    shrink = value;
    Change();
}

Vec2 Text::ContentSize() const {
    const Rectangle& rectangle = GetRectangle();
    TextStyle style = Style();
    // A width that fits the contents cannot also break their lines, since each would wait for the
    // other. Only a width given from outside wraps.
    style.wraps = wrap && !rectangle.FitsWidth();
    style.ellipsis = false;
    // Measured at the font's own size, without shrinking, as the result may decide the very area
    // to shrink into.
    style.smallest = style.largest = 0;
    TextLayout layout;
    layout.Arrange(RichText::Parse(text, rich), style, {0, 0, rectangle.FitsWidth() ? 0 : rectangle.Width(), 0});
    return layout.Bounds().Size();
}

float Text::FitHeight() {
    constexpr float overhang = 4;    // of dots and hooks beyond the lines
    const float height = ContentSize().y + 2 * overhang;
    GetRectangle().SetHeight(height);
    return height;
}

// --- how it is laid out

TextStyle Text::Style() const {
    TextStyle style;
    style.font = font;
    style.unit = UnitsPerWorldUnit() / Canvas::UnitsPerWorldUnit;
    style.align = PointOf(align);
    style.wraps = wrap;
    style.ellipsis = ellipsis;
    if (shrink) {
        style.largest = largest > 0 ? largest : font.size;
        // The lower limit must not pass the upper: with 10 and 8 both become 8.
        style.smallest = std::min(smallest, style.largest);
    }
    return style;
}

TextLayout& Text::Laid() const {
    const Rect& area = GetRectangle().Area();
    // An empty _laidFor differs from every area, so a reset is enough to force this.
    if (_laidFor != area) {
        _layout.Arrange(RichText::Parse(text, rich), Style(), area);
        _laidFor = area;
    }
    return _layout;
}

Rect Text::Bounds() const { return Laid().Bounds(); }

std::optional<std::string> Text::LinkAt(Vec2 screen) const {
    const auto place = GetRectangle().FromWorld(camera.ToWorld(screen));
    const std::string* link = place ? Laid().LinkAt(*place) : nullptr;
    return link ? std::optional(*link) : std::nullopt;
}

Rect Text::CaretAt(std::size_t letter) const {
    Rect caret = Laid().CaretAt(letter);
    caret.width = 2 * UnitsPerWorldUnit() / Canvas::UnitsPerWorldUnit;
    return caret;
}

// Laying out does not clear _hasChanged, so a new text is still reported after it has been drawn,
// until Rebuild.
bool Text::HasChanged() const { return _hasChanged || _laidFor != GetRectangle().Area(); }

void Text::Rebuild() {
    // Forces a new arrangement even when the area is the same, which discards the corners that
    // SetCorners moved.
    _laidFor.reset();
    Laid();
    _hasChanged = false;
}

void Text::SetCorners(std::size_t letter, const std::array<Vec2, 4>& corners) { Laid().SetCorners(letter, corners); }

void Text::DrawSelection(Painter& painter) const {
    Rect run;    // letters side by side, whichever way they are read
    const auto fill = [&] {
        // With letters 20 high and a line height of 1.2 the gap is 4. Each run grows by 2 above
        // and below, so the selected lines touch.
        const float gap = run.height * (font.lineHeight - 1);    // between two lines
        if (run.width > 0) painter.Fill({run.x, run.y - gap / 2, run.width, run.height + gap}, _selection.background);
    };
    // The selection may be older than the text, so it is cut to the letters that there are.
    for (std::size_t letter = _selection.from; letter < std::min(_selection.to, Letters().size()); ++letter) {
        Rect area = AreaOf(letter);
        const float blank = area.height / 4;
        // A line break gets a little width, so that an empty line in the selection can be seen.
        if (Letters()[letter].character == '\n') area.width = blank;
        // On the same line and no further off than a blank, on either side, so right-to-left
        // letters join too.
        const bool goesOn = area.y == run.y && area.x < run.Right() + blank && area.Right() > run.x - blank;
        if (!goesOn) fill();
        const float left = goesOn ? std::min(run.x, area.x) : area.x,
                    right = goesOn ? std::max(run.Right(), area.Right()) : area.Right();
        run = {left, area.y, right - left, area.height};
    }
    fill();
}

void Text::Draw(Painter& painter) {
    // The order matters: the selection lies behind the letters and the caret on top of them.
    DrawSelection(painter);
    Laid().Draw(painter, color, shadow);
    if (_caret) painter.Fill(CaretAt(*_caret), color);
}

// --- hooks

void Text::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Value("text", text, Need::Optional);
    fields.Value("key", key, Need::Optional);
    fields.Value("font", font, Need::Optional);
    // Comes after the font, so that a size given by itself overrides the font's.
    fields.Value("fontSize", font.size, Need::Optional);
    fields.Value("shadow", shadow, Need::Optional);
    fields.Value("align", align, Need::Optional);
    fields.Value("wrap", wrap, Need::Optional);
    fields.Value("rich", rich, Need::Optional);
    fields.Value("ellipsis", ellipsis, Need::Optional);
    fields.Value("shrink", shrink, Need::Optional);
    fields.Value("smallest", smallest, Need::Optional);
    fields.Value("largest", largest, Need::Optional);
    // Read last, so the key wins over a text given beside it.
    if (!key.key.empty()) text = texts.Text(key.key);
}

void Text::OnCreated() {
    Graphic::OnCreated();
    // The text is already the key's. This is for the subscription to language changes.
    if (!key.key.empty()) SetKey(key.key);
}

}    // namespace engine
