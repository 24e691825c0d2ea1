#pragma once
#include <vector>

#include "social/models/FriendModel.h"

namespace Tessaro {

std::vector<FriendInfoModel> SampleFriends(int count);    // of every status and tier, again and again

}    // namespace Tessaro
