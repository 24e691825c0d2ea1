#pragma once
#include <optional>
#include <utility>

#include "engine/input/input.h"

namespace Tessaro {

// What a list shows next. It waits until the finger is up: a press on a row would go to another one, or be lost.
template <class Rows> class NewRows {
public:
    void Set(Rows rows) { _rows = std::move(rows); }
    std::optional<Rows> Take() { return engine::input.IsHeld() ? std::nullopt : std::exchange(_rows, std::nullopt); }

private:
    std::optional<Rows> _rows;
};

}    // namespace Tessaro
