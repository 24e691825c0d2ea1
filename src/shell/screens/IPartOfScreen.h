#pragma once

namespace Tessaro {

// A controller that belongs to the screen below it, like a button that comes and goes: the focus and the back key stay
// with what is open.
struct IPartOfScreen {
    virtual ~IPartOfScreen() = default;
    virtual bool ClosePanel() { return false; }    // for the back key, while it is seen in front. false: none is open
};

}    // namespace Tessaro
