#pragma once

namespace Tessaro {

enum class NotificationId { YourTurn = 1000, DailyBonus = 1001 };

namespace NotificationExtensions {
constexpr int ToInt(NotificationId id) { return static_cast<int>(id); }
}    // namespace NotificationExtensions

}    // namespace Tessaro
