/*
 * A slow start that speeds up: 0.5 gives 0.0625.
 */
#pragma once

namespace Tessaro::EaseUtil {

constexpr float EaseInQuart(float t) { return t * t * t * t; }

}    // namespace Tessaro::EaseUtil
