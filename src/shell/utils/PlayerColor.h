#pragma once

namespace Tessaro {

enum class PlayerColor { Magenta = 0, Cyan = 1, Orange = 2, Green = 3, Yellow = 4, LightGray = 5, White = 6 };

// The colours in which the chat names players: by their seats, -1 for who watches.
namespace PlayerColorUtils {

inline PlayerColor ColorForPosition(int position) {
    return position >= -1 && position <= 3 ? static_cast<PlayerColor>(position + 1) : PlayerColor::White;
}

inline const char* HexColor(PlayerColor color) {
    switch (color) {
        case PlayerColor::Magenta: return "#FF00FF";
        case PlayerColor::Cyan: return "#00FFFF";
        case PlayerColor::Orange: return "#FF7F00";
        case PlayerColor::Green: return "#00FF00";
        case PlayerColor::Yellow: return "#FFFF00";
        case PlayerColor::LightGray: return "#D3D3D3";
        case PlayerColor::White: return "#FFFFFF";
    }
    return "";
}

}    // namespace PlayerColorUtils
}    // namespace Tessaro
