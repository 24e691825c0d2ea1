#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "shell/screens/ThemeType.h"

namespace Tessaro {

// It may be one player's own, so it ends when he signs out. The login screen then finds the season's.
class ThemeModel : public IClearable {
public:
    engine::Event<ThemeType> OnThemeChanged;    // on every set

    ThemeType ActiveTheme() const { return _activeTheme; }
    void SetActiveTheme(ThemeType value) {
        _activeTheme = value;
        OnThemeChanged.Raise(value);
    }
    void Clear() override { SetActiveTheme(ThemeType::Default); }

private:
    ThemeType _activeTheme = ThemeType::Default;
};

}    // namespace Tessaro
