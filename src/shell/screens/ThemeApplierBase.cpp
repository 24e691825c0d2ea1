#include "shell/screens/ThemeApplierBase.h"

namespace Tessaro {

std::vector<engine::Ref<ThemeApplierBase>> ThemeEntryBaseHelper::GetThemeByType(
    const std::vector<engine::Ref<ThemeApplierBase>>& appliers, ThemeType theme) {
    std::vector<engine::Ref<ThemeApplierBase>> found;
    for (const auto& applier : appliers)
        if (applier && applier->ThemeType() == theme) found.push_back(applier);
    return found;
}

}    // namespace Tessaro
