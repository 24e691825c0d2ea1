/*
 * Lifts a node onto another layer through a canvas of its own, and shows the extra images
 * meanwhile. ResetSorting hides them again and destroys both the canvas and this component.
 */
#include "shell/ui/SortingOverridableView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void SortingOverridableView::Describe(engine::Fields& fields) {
    fields.Links("extraImages", _extraImages, engine::Need::Optional);
}

void SortingOverridableView::ShowExtraImages(bool shown) {
    for (const auto& image : _extraImages)
        if (image) image->GetNode().SetActive(shown);
}

void SortingOverridableView::SetSortingLayer(std::string_view layerName, int sortingOrder) {
    engine::DrawOrder order{engine::Layer::Default, sortingOrder};
    engine::FromField(layerName, order.layer);
    // A canvas found on the node is used again, so a repeated call just changes the order.
    if (!_canvas) _canvas = GetNode().Get<engine::Canvas>();
    if (!_canvas) _canvas = GetNode().Add<engine::Canvas>();
    ShowExtraImages(true);
    _canvas->SetOrder(order);
}

void SortingOverridableView::ResetSorting() {
    // Without an earlier SetSortingLayer there is nothing to undo, and the component stays.
    if (!_canvas) return;
    ShowExtraImages(false);
    _canvas->Destroy();
    Destroy();
}

}    // namespace Tessaro
