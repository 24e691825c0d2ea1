#pragma once
#include "social/models/ProfileViewData.h"
#include "social/models/UserProfile.h"

namespace Tessaro {

struct IProfileViewDataBuilder {
    virtual ~IProfileViewDataBuilder() = default;
    virtual ProfileDataBuildType BuildType() const = 0;
    virtual void SetBuildType(ProfileDataBuildType value) = 0;    // for the next Build only
    virtual ProfileViewData Build(const UserProfile& profile) = 0;
};

}    // namespace Tessaro
