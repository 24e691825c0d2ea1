#pragma once
#include "shell/locator/IServiceLocator.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

// Drives one section of the profile screen, for as long as the screen's view is loaded.
struct IUserProfileSectionController : IDisposable {
    virtual void Show(const UserProfile& profile) = 0;
    void Dispose() override {}
};

}    // namespace Tessaro
