#include "shell/ui/BadgeView.h"

namespace Tessaro {

void BadgeView::UpdateBadge(int count) {
    UpdateBadge(count >= 1);
    if (count < 1) return;
    if (!_badgeText) _badgeText = GetNode().GetInChildren<engine::Text>();
    if (_badgeText) _badgeText->SetText(std::to_string(count));
}

}    // namespace Tessaro
