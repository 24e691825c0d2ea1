#pragma once
#include "engine/input/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"

namespace Tessaro {

// A kind of button that is a picture of the interface. Left out in the view file, it is the one on the button's node.
template <class Kind> class ImageFace : public Kind {
public:
    void Describe(engine::Fields& fields) override {
        Kind::Describe(fields);
        fields.Link("image", image, engine::Need::Optional);
    }

protected:
    ImageFace() : Kind({0, -6}) {}
    void FillIn() override {
        if (!image) image = this->GetNode().template Get<engine::Image>();
        if (image) this->TakeLook(*image);
        Kind::FillIn();
    }
    void OnInteractChanged(bool interactable) override {
        if (image) image->SetHittable(interactable);
    }
    void SetSprite(const engine::SpritePtr& sprite) override {
        if (image) image->SetSprite(sprite);
    }
    void SetColor(engine::Color color) override {
        if (image) image->SetColor(color);
    }

    engine::Ref<engine::Image> image;
};

// A kind of button that is a sprite in the world, with a collider. Left out, both are those on the button's node.
template <class Kind> class SpriteFace : public Kind {
public:
    void Describe(engine::Fields& fields) override {
        Kind::Describe(fields);
        fields.Link("spRenderer", spRenderer, engine::Need::Optional);
        fields.Link("bCollider", bCollider, engine::Need::Optional);
    }

protected:
    using Kind::Kind;
    void FillIn() override {
        if (!spRenderer) spRenderer = this->GetNode().template Get<engine::SpriteRenderer>();
        if (!bCollider) bCollider = this->GetNode().template Get<engine::BoxCollider>();
        if (spRenderer) this->TakeLook(*spRenderer);
        Kind::FillIn();
    }
    void OnInteractChanged(bool interactable) override {
        if (bCollider) bCollider->SetEnabled(interactable);
    }
    void SetSprite(const engine::SpritePtr& sprite) override {
        if (spRenderer) spRenderer->SetSprite(sprite);
    }
    void SetColor(engine::Color color) override {
        if (spRenderer) spRenderer->SetColor(color);
    }

    engine::Ref<engine::SpriteRenderer> spRenderer;
    engine::Ref<engine::BoxCollider> bCollider;
};

}    // namespace Tessaro
