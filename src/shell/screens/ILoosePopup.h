#pragma once

namespace Tessaro {

// The view of a popup that is never on its context's stack. While it lies in front, the back key does nothing: what
// would hear it is below.
struct ILoosePopup {
    virtual ~ILoosePopup() = default;
};

}    // namespace Tessaro
