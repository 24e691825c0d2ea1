/*
 * Shows the level-up popup with the prize in chip format and the level as plain digits, and links
 * its parts to the scene.
 */
#include "lobby/announcements/LevelUpView.h"

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void LevelUpView::Show(int level, std::int64_t prize) {
    // Ordered before the view shows, so the stars do not first appear at another depth.
    starCanvas->SetOrder({engine::Layer::TopUI, SortingOrder});
    Show();
    levelPrize->SetText(Util::ChipFormat(prize));
    levelText->SetText(std::to_string(level));
}

void LevelUpView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("levelText", levelText);
    fields.Link("levelPrize", levelPrize);
    fields.Link("starCanvas", starCanvas);
    fields.Operation("OnClaimPressed", _listener, &ILevelUpListener::OnClaim);
}

}    // namespace Tessaro
