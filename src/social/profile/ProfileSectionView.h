#pragma once
#include "engine/scene/component.h"

namespace Tessaro {

enum class ProfileSection { None = 0, Statistics = 1, Achievements = 2, Gifts = 3, Report = 4 };

// Base of what the profile's tabs show.
class ProfileSectionView : public engine::Component {
public:
    virtual Tessaro::ProfileSection ProfileSection() const = 0;
};

}    // namespace Tessaro
