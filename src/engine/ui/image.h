#pragma once
#include "engine/render/painter.h"
#include "engine/ui/graphic.h"

namespace engine {

// Where the shown part of a picture begins: at the left, or at 12 o'clock.
enum class FillFrom { Left, Clockwise, Counterclockwise };
const EnumNames& NamesOf(FillFrom);

// A sprite over its rectangle. One with borders is drawn sliced.
class Image : public Graphic {
public:
    const SpritePtr& GetSprite() const { return sprite; }
    void SetSprite(SpritePtr value);

    float Fill() const { return fill; }    // the part that shows, 0 to 1
    void SetFill(float value);

    Vec2 NaturalSize() const;
    Vec2 ContentSize() const override;
    void TakeNaturalSize() { GetRectangle().SetSize(NaturalSize()); }

    void Draw(Painter& painter) override;
    void Describe(Fields& fields) override;

private:
    SpritePtr sprite;    // without one it is a plain area of its colour
    bool tiled = false;
    bool round = false;    // cut to the circle within
    float fill = 1;
    FillFrom fillFrom = FillFrom::Left;
};

}    // namespace engine
