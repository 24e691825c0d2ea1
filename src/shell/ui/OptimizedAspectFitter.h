#pragma once
#include "engine/scene/node.h"
#include "engine/ui/rectangle.h"

namespace Tessaro {

// Gives its rectangle a fixed shape, as large as fits the rectangle above, or as covers it. Backgrounds use the latter.
class OptimizedAspectFitter : public engine::Component {
public:
    float AspectRatio() const { return aspectRatio; }                  // width / height
    float HorizontalCoverage() const { return horizontalCoverage; }    // parts of the rectangle above
    float VerticalCoverage() const { return verticalCoverage; }
    engine::Vec2 WidthRange() const { return widthRange; }
    bool SmallerIsBetter() const { return smallerIsBetter; }    // takes the smaller of two fits
    void SetAspectRatio(float value) { Set(aspectRatio, value); }
    void SetHorizontalCoverage(float value) { Set(horizontalCoverage, value); }
    void SetVerticalCoverage(float value) { Set(verticalCoverage, value); }
    void SetWidthRange(engine::Vec2 value) { Set(widthRange, value); }
    void SetSmallerIsBetter(bool value) { Set(smallerIsBetter, value); }

    void SetDirty();    // fits it anew
    engine::Rectangle& ComponentRectTransform() const { return engine::Rectangle::Of(GetNode()); }
    bool DoesParentExists() const { return GetNode().Parent(); }
    engine::Vec2 GetParentSize() const { return ComponentRectTransform().ParentSize(); }

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnEnabled() override { SetDirty(); }
    void OnDisabled() override { ComponentRectTransform().MarkForLayout(); }
    void OnParentChanged() override { SetDirty(); }
    void OnSizeChanged() override { SetDirty(); }
    void OnLateUpdate(float) override;    // nobody tells when the rectangle above changes

private:
    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        SetDirty();
    }
    bool FillsScreen() const;    // then the canvas sizes it

    float aspectRatio = 1;
    float horizontalCoverage = 1, verticalCoverage = 1;
    engine::Vec2 widthRange{1, 10000};
    bool smallerIsBetter = true;
    engine::Vec2 _fittedTo;
};

}    // namespace Tessaro
