#pragma once
#include "engine/ui/image.h"
#include "lobby/home/views/RoomCard.h"

namespace Tessaro {

// Advertises one of the four sister games.
class CrossPromoPallaroRoomCard : public RoomCard {
public:
    void Describe(engine::Fields& fields) override;

private:
    struct Pictures {
        engine::SpritePtr middle, title;
        void Describe(engine::Fields& fields);
    };
    const Pictures& PicturesOf(CrossPromoType game) const;
    void UpdateChildContent() override;

    engine::Ref<engine::Image> middle, title;
    Pictures pallaro, dorvan, sellamar, quorin;
    engine::Ref<engine::Node> quorinSign;
};

}    // namespace Tessaro
