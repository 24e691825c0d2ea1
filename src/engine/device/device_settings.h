#pragma once
#include <string_view>

namespace engine {

// Makes the program see another machine, for the command line: "Model=Pixel 7", "SafeMargins=90 21 90 0" (left, bottom,
// right, top), "BatteryState=Charging". Names are those of Device, Screen and what they hold. Call it once the surface
// is open; throws std::invalid_argument.
void SetDeviceValue(std::string_view setting);

}    // namespace engine
