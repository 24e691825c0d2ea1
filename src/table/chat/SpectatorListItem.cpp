#include "table/chat/SpectatorListItem.h"

#include "engine/scene/fields.h"
#include "shell/ui/DefaultFace.h"
#include "shell/utils/LiveText.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void SpectatorListItem::Setup(const TablePlayer& player, std::function<void(std::int64_t)> onSelected, int index) {
    spectatorName->SetText(Util::NameFormat(player.UserName));
    SetLiveChips(*spectatorChips, player.Chips);
    spectatorLevel->SetText(std::to_string(player.Level));
    spectatorImage->SetDefaultPicture(DefaultFace(player.UserId));
    spectatorImage->ResetTexture();    // or the row's last face stays until the photo is there
    spectatorImage->SetImageUrlWithIndex(player.PpImageUrl, index);
    _onClick = button->AddOnClickListener([onSelected = std::move(onSelected), id = player.UserId] {
        if (onSelected) onSelected(id);
    });
}

void SpectatorListItem::PrepareForReuse() {
    spectatorName->SetText("");
    spectatorChips->SetText("");
    spectatorImage->SetImageUrl("");
    _onClick.Cancel();
}

void SpectatorListItem::Describe(engine::Fields& fields) {
    fields.Link("button", button);
    fields.Link("spectatorName", spectatorName);
    fields.Link("spectatorChips", spectatorChips);
    fields.Link("spectatorImage", spectatorImage);
    fields.Link("spectatorLevel", spectatorLevel);
}

}    // namespace Tessaro
