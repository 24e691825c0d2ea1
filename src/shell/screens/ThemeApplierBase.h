#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "shell/screens/ThemeType.h"

namespace Tessaro {

// Dresses a part of a view for one theme. Nothing takes that off again: it lasts as long as the view.
class ThemeApplierBase : public engine::Component {
public:
    virtual Tessaro::ThemeType ThemeType() const = 0;
    virtual void Activate() = 0;
    virtual void StartAnimations() {}
};

namespace ThemeEntryBaseHelper {
std::vector<engine::Ref<ThemeApplierBase>> GetThemeByType(const std::vector<engine::Ref<ThemeApplierBase>>& appliers,
                                                          ThemeType theme);
}

}    // namespace Tessaro
