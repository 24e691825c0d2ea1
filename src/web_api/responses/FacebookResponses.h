#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/json/json.h"

namespace Tessaro {

struct FacebookFriend {
    std::int64_t UserId = 0;
    std::string Name;
    void Describe(engine::JsonFields& fields) {
        fields("id", UserId);
        fields("name", Name);
    }
};

struct FacebookFriendsGraphResponse {
    std::vector<FacebookFriend> Data;
    void Describe(engine::JsonFields& fields) { fields("data", Data); }
};

struct FacebookStatusResponse {
    bool Status = false;
    void Describe(engine::JsonFields& fields) { fields("status", Status); }
};

}    // namespace Tessaro
