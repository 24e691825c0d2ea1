#pragma once
#include <functional>

#include "engine/ui/text.h"
#include "shell/ui/RemoteUiImage.h"
#include "shell/ui/UiButton.h"
#include "table/model/TablePlayer.h"

namespace Tessaro {

// A row in the list of spectators.
class SpectatorListItem : public engine::Component {
public:
    void Setup(const TablePlayer& player, std::function<void(std::int64_t userId)> onSelected, int index);
    void PrepareForReuse();
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<UiButton> button;
    engine::Ref<engine::Text> spectatorName, spectatorChips;
    engine::Ref<RemoteUiImage> spectatorImage;
    engine::Ref<engine::Text> spectatorLevel;
    engine::Subscription _onClick;
};

}    // namespace Tessaro
