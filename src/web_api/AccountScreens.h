#pragma once

// Other screens open the login, the terms and the popups about an account by these types.
namespace Tessaro {

struct IAgeGateController {
    virtual ~IAgeGateController() = default;
};
struct IBanPopupController {
    virtual ~IBanPopupController() = default;
};
struct IDeleteRequestPopupController {
    virtual ~IDeleteRequestPopupController() = default;
};
struct IGdprPopupController {
    virtual ~IGdprPopupController() = default;
};
struct ILegalController {
    virtual ~ILegalController() = default;
};
struct ILoginController {
    virtual ~ILoginController() = default;
};
struct ISuspendedPopupController {
    virtual ~ISuspendedPopupController() = default;
};

}    // namespace Tessaro
