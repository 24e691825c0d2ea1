#include "lobby/rooms/views/TableProfileViewEntry.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void TableProfileViewEntry::Describe(engine::Fields& fields) {
    fields.Link("profileImage", profileImage);
    fields.Link("profileHolder", profileHolder);
    fields.Link("sitButton", sitButton);
    fields.Link("nameText", nameText);
    fields.Link("loyaltyElementView", loyaltyElementView);
    fields.Operation("OnClick", this, &TableProfileViewEntry::OnClick);
}

void TableProfileViewEntry::SetImage(const engine::SpritePtr& sprite) {
    profileImage->SetDefaultPicture(sprite);
    if (_imageUrl.empty()) profileImage->ResetTexture();
}

void TableProfileViewEntry::SetPlayer(const std::optional<TableSeatPlayerModel>& player) {
    constexpr engine::Color defaultColor{1, 1, 1, 1}, userColor{1, 1, 1, 0.7f};
    _player = player;
    profileHolder->SetActive(player.has_value());
    sitButton->SetActive(!player);
    nameText->SetText(Util::NameFormat(player ? player->Name : _defaultName));
    nameText->SetColor(player ? defaultColor : userColor);
    if (!player) return;
    loyaltyElementView->SetLoyaltyType(player->LoyaltyType, player->IsLoyaltyVisible);
    // Every list of tables sets the seats again: a picture that stays must not blink.
    if (player->FacebookImageUrl == _imageUrl) return;
    _imageUrl = player->FacebookImageUrl;
    profileImage->SetImageUrl(_imageUrl);
}

}    // namespace Tessaro
