#include "lobby/home/views/CrossPromoPallaroRoomCard.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void CrossPromoPallaroRoomCard::Pictures::Describe(engine::Fields& fields) {
    fields.Value("middle", middle);
    fields.Value("title", title);
}

void CrossPromoPallaroRoomCard::Describe(engine::Fields& fields) {
    RoomCard::Describe(fields);
    fields.Link("middle", middle);
    fields.Link("title", title);
    fields.Record("pallaro", pallaro);
    fields.Record("dorvan", dorvan);
    fields.Record("sellamar", sellamar);
    fields.Record("quorin", quorin);
    fields.Link("quorinSign", quorinSign);
}

const CrossPromoPallaroRoomCard::Pictures& CrossPromoPallaroRoomCard::PicturesOf(CrossPromoType game) const {
    switch (game) {
        case CrossPromoType::Dorvan: return dorvan;
        case CrossPromoType::Sellamar: return sellamar;
        case CrossPromoType::Quorin: return quorin;
        default: return pallaro;
    }
}

void CrossPromoPallaroRoomCard::UpdateChildContent() {
    const auto* item = Item<CrossPromoMenuItem>();
    if (!item) return;
    const Pictures& pictures = PicturesOf(item->CrossPromo);
    quorinSign->SetActive(item->CrossPromo == CrossPromoType::Quorin);
    middle->SetSprite(pictures.middle);
    title->SetSprite(pictures.title);
    title->TakeNaturalSize();
}

}    // namespace Tessaro
