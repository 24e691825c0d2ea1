#pragma once
#include <vector>

#include "shell/screens/IView.h"
#include "table/rules/Tile.h"

namespace Tessaro {

struct IGoingDoublePopup : virtual IView {
    using IView::Show;
    virtual void Show(const std::vector<TilePtr>& tiles) = 0;
};

}    // namespace Tessaro
