#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "shell/screens/BasicPopupModel.h"

// The message popups of an ordinary table: their texts and buttons. What a button does is up to the caller.
namespace Tessaro::TableMessages {

using Model = std::shared_ptr<BasicPopupModel>;
using Action = std::function<void()>;

struct LeaveOrStay {
    Action Leave, Stay;
};

Model ConfirmLeaving(std::int64_t gameCost, LeaveOrStay choice);
Model NoTilesLeft(std::int64_t gameCost, LeaveOrStay choice);
Model NotEnoughChips(Action buy);
Model SeatRefused(int errorCode, Action close);
Model ChipsBought(std::int64_t amount);    // for a spectator, who has no seat that the chips could fly to

}    // namespace Tessaro::TableMessages
