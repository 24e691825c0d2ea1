#pragma once

// What other screens open of the terms and the account's notices, by these types.
namespace Tessaro {

struct IBanPopupController {
    virtual ~IBanPopupController() = default;
};
struct IGdprPopupController {
    virtual ~IGdprPopupController() = default;
};
struct ILegalController {
    virtual ~ILegalController() = default;
};

}    // namespace Tessaro
