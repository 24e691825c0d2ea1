#include "engine/ui/illustrations.h"

#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/target.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace engine {
namespace {

// A view outside of the scene has no layout, so this estimates it from anchors, sizes and scales. A picture whose size
// turns out to be another is shown scaled until that size is ready too.
class DrawingFinder {
public:
    struct Frame {
        Vec2 area;             // of the nearest rectangle, in the node's units
        Vec2 pixelsPerUnit;    // on the screen
    };

    void Visit(const Node& node, Frame frame) {
        frame.pixelsPerUnit = frame.pixelsPerUnit * Vec2{std::abs(node.LocalScale().x), std::abs(node.LocalScale().y)};
        const auto* rectangle = node.Get<Rectangle>();
        if (rectangle)
            frame.area = frame.area * (rectangle->AnchorMax() - rectangle->AnchorMin()) + rectangle->SizeDelta();
        if (const auto* image = node.Get<Image>(); image && image->GetSprite()) {
            const Sprite& sprite = *image->GetSprite();
            Prepare(sprite, SizeIn(sprite, rectangle, frame.area) * frame.pixelsPerUnit);
        }
        if (const auto* renderer = node.Get<SpriteRenderer>(); renderer && renderer->GetSprite())
            Prepare(*renderer->GetSprite(), renderer->GetSprite()->Size() * frame.pixelsPerUnit);
        for (const auto& child : node.Children())
            if (child->IsActive()) Visit(*child, frame);
    }

    std::vector<Task<>> tasks;

private:
    static Vec2 SizeIn(const Sprite& sprite, const Rectangle* rectangle, Vec2 area) {
        const Vec2 natural = sprite.Size() * Canvas::UnitsPerWorldUnit;
        const SpriteBorders& borders = sprite.GetBorders();
        const bool isSliced = borders.left + borders.top + borders.right + borders.bottom > 0;
        if (isSliced || !rectangle || (rectangle->FitsWidth() && rectangle->FitsHeight())) return natural;
        if (rectangle->FitsWidth()) return natural * (area.y / natural.y);
        return rectangle->FitsHeight() ? natural * (area.x / natural.x) : area;
    }

    void Prepare(const Sprite& sprite, Vec2 pixels) {
        Texture::Picture& picture = sprite.GetTexture()->GetPicture();
        if (pixels.x >= 1 && pixels.y >= 1 && !picture.drawing.empty()) tasks.push_back(picture.Prepare(pixels));
    }
};

}    // namespace

std::vector<Task<>> PrepareDrawings(const Node& view, const Node* parent) {
    if (!IsSurfaceLive()) return {};
    const Rectangle* above = parent ? parent->GetInParents<Rectangle>() : nullptr;
    const float pixels = camera.PixelsPerUnit() * (parent ? Length(parent->World().Direction({1, 0})) : 1);
    DrawingFinder finder;
    finder.Visit(view, {above ? above->Area().Size() : Vec2(), {pixels, pixels}});
    return std::move(finder.tasks);
}

}    // namespace engine
