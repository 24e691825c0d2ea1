#include "lobby/rooms/views/TableProfileViewEntry.h"

#include <utility>

#include "engine/base/number_text.h"
#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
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

void TableProfileViewEntry::SetPlayer(const std::optional<TableSeatPlayerModel>& player) {
    constexpr engine::Color defaultColor{1, 1, 1, 1}, userColor{1, 1, 1, 0.7f};
    const auto before = std::exchange(_player, player);
    profileHolder->SetActive(player.has_value());
    sitButton->SetActive(!player);
    nameText->SetText(Util::NameFormat(player ? player->Name : _defaultName));
    nameText->SetColor(player ? defaultColor : userColor);
    if (!player) return;
    loyaltyElementView->SetLoyaltyType(player->LoyaltyType, player->IsLoyaltyVisible);
    // Every list of tables sets the seats again: a picture that stays must not blink.
    if (before && before->UserId == player->UserId) return;
    std::int64_t userId = 0;
    engine::TryParseNumber(player->UserId, engine::NumberStyle::Whole, userId);
    ShowPlayerPicture(*profileImage, userId, player->FacebookImageUrl);
}

}    // namespace Tessaro
