#pragma once

namespace Tessaro {

// A controller that belongs to the screen below it, like a button that comes and goes: the focus and the back key stay
// with what is open.
struct IPartOfScreen {
    virtual ~IPartOfScreen() = default;
};

}    // namespace Tessaro
