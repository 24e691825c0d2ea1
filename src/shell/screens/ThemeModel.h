#pragma once
#include "engine/base/event.h"
#include "shell/screens/ThemeType.h"

namespace Tessaro {

class ThemeModel {
public:
    engine::Event<ThemeType> OnThemeChanged;    // on every set

    ThemeType ActiveTheme() const { return _activeTheme; }
    void SetActiveTheme(ThemeType value) {
        _activeTheme = value;
        OnThemeChanged.Raise(value);
    }

private:
    ThemeType _activeTheme = ThemeType::Default;
};

}    // namespace Tessaro
