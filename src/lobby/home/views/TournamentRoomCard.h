#pragma once
#include "lobby/home/views/RoomCard.h"

namespace Tessaro {

// While no tournament is on, it stands still and shows neither prize nor clock.
class TournamentRoomCard : public RoomCard {
public:
    void Initialize() override;
    void Describe(engine::Fields& fields) override;

private:
    void UpdateChildContent() override;
    void SetAnimationsState(bool active);

    engine::Ref<engine::Text> buttonText, goldTournamentPrizeText;
    engine::Ref<engine::Node> prizeLabel, clockIcon;
    engine::Subscription _onActiveChanged;
};

}    // namespace Tessaro
