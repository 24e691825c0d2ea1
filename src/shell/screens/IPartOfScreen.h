#pragma once

namespace Tessaro {

// A controller that belongs to the screen below it, like a button that comes and goes: the focus and the back key stay
// with what is open.
struct IPartOfScreen {
    virtual ~IPartOfScreen() = default;
    // For the back key, while it is seen in front. false: nothing of it is open, and the key is for what lies behind.
    virtual bool ClosePanel() { return false; }
};

}    // namespace Tessaro
