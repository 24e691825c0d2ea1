#pragma once
#include <cstdint>
#include <vector>

#include "standin/book/account.h"

// The files in assets/data that the client shows its gifts and achievements by. Read at first use.
namespace standin {

struct Gift {
    int id = 0;
    std::int64_t price = 0;
    bool isEmotion = false;    // is shown, and doesn't stay
    bool isLasting = false;    // follows its owner to other tables
};
const Gift* FindGift(int id);

struct Achievement {
    int id = 0, limit = 0;
    std::int64_t reward = 0;

    int ProgressOf(const Account& account) const;
};
const std::vector<Achievement>& AllAchievements();

}    // namespace standin
