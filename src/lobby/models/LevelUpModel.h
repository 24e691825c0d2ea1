#pragma once
#include <cstdint>

namespace Tessaro {

struct LevelUpModel {
    int Level = 0;
    std::int64_t Prize = 0;    // in chips
};

}    // namespace Tessaro
