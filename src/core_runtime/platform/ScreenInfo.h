#pragma once
#include "engine/device/screen.h"

// The screen's size for the kit. Main thread only.
namespace Vantor::Core::PlatformUtil::ScreenInfo {

inline int Width() { return engine::screen.width; }
inline int Height() { return engine::screen.height; }
inline float Dpi() { return engine::screen.dpi; }

}    // namespace Vantor::Core::PlatformUtil::ScreenInfo
