#pragma once

namespace Tessaro {

// A player's tier in the loyalty club, by the server's numbers.
enum class LoyaltyType { Plus = 0, Elite = 13, Vip = 17 };

}    // namespace Tessaro
