#pragma once
#include "engine/render/painter.h"
#include "engine/render/renderer.h"

namespace engine {

const EnumNames& NamesOf(SpriteDrawing);

// A sprite in the world, placed by its pivot.
class SpriteRenderer : public Renderer {
public:
    const SpritePtr& GetSprite() const { return sprite; }
    void SetSprite(SpritePtr value) { sprite = std::move(value); }

    SpriteDrawing Drawing() const { return drawing; }
    void SetDrawing(SpriteDrawing value) { drawing = value; }
    // In the node's frame: the sprite's own when drawn simply, else the one given.
    Vec2 Size() const;
    void SetSize(Vec2 value) { size = value; }

    Rect Area() const override;
    bool IsVisible() const override { return sprite && Renderer::IsVisible(); }
    void Draw(Painter& painter) override;
    void Describe(Fields& fields) override;

protected:
    SpritePtr sprite;
    SpriteDrawing drawing = SpriteDrawing::Simple;
    Vec2 size{1, 1};
    bool round = false;    // cut to the circle within
};

// A sprite's disc, cut away clockwise from 12 o'clock on: a timer that runs out.
class Ring : public SpriteRenderer {
public:
    float Arc() const { return arc; }    // what is cut away: 0 to 360 degrees
    void SetArc(float degrees);

    void Draw(Painter& painter) override;
    void Describe(Fields& fields) override;

private:
    float arc = 0;
    Ref<Node> hand;    // turns along with the cut
};

}    // namespace engine
