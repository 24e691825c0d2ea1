#pragma once
#include <string_view>
#include <vector>

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace Tessaro {

// Can be lifted onto another layer, to shine above what covers the screen, and put back. Once: then it is gone.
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
