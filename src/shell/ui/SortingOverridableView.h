#pragma once
#include <string_view>
#include <vector>

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace Tessaro {

// Can be lifted once onto another layer, above what covers the screen. Putting it back removes this component.
class SortingOverridableView : public engine::Component {
public:
    void SetSortingLayer(std::string_view layerName, int sortingOrder);
    void ResetSorting();

    void Describe(engine::Fields& fields) override;

private:
    void ShowExtraImages(bool shown);

    std::vector<engine::Ref<engine::Image>> _extraImages;    // there while it is lifted
    engine::Ref<engine::Canvas> _canvas;
};

}    // namespace Tessaro
