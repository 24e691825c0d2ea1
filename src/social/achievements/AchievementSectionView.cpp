#include "social/achievements/AchievementSectionView.h"

#include <algorithm>

#include "engine/scene/fields.h"
#include "shell/utils/Util.h"

namespace Tessaro {

void AchievementSectionView::Tier::Describe(engine::Fields& fields) {
    fields.Link("cell", cell);
    fields.Link("label", label);
    fields.Value("name", name);
    fields.Link("emptyNote", emptyNote);
}

void AchievementSectionView::Describe(engine::Fields& fields) {
    fields.Link("tabView", tabView);
    fields.Records("tabTemplates", tabTemplates);
}

const AchievementSectionView::Tier* AchievementSectionView::TierOf(AchievementType type) const {
    const std::size_t index = static_cast<std::size_t>(type) - 1;
    return index < tabTemplates.size() ? &tabTemplates[index] : nullptr;
}

void AchievementSectionView::SetAchievements(Achievements achievements) {
    _shown = std::move(achievements);
    HideCells();    // the cells may show another player
    if (!IsActive()) return;
    StopRoutines();
    StartRoutine(BuildCells());
}

void AchievementSectionView::SetTabInfo(AchievementType type, int completed, int total) {
    if (const Tier* tier = TierOf(type))
        tier->label->SetText(Util::Localized(tier->name.key) + StringExtensions::Format(" {0}/{1}", completed, total));
}

engine::Routine AchievementSectionView::BuildCells() {
    co_await engine::NextFrame();
    while (!_shown) co_await engine::NextFrame();
    HideCells();
    for (const Tier& tier : tabTemplates) tier.emptyNote->SetActive(true);
    for (const Achievement& achievement : _shown->Catalogue) ShowCell(achievement);
}

void AchievementSectionView::HideCells() {
    for (const auto& [id, cell] : _achievementCells) cell->GetNode().SetActive(false);
}

void AchievementSectionView::ShowCell(const Achievement& achievement) {
    const Tier* tier = TierOf(achievement.Type);
    const bool isCompleted = std::ranges::count(_shown->Completed, achievement.Id, &CompletedAchievement::Id) > 0;
    if (!tier || (!isCompleted && !_shown->IsMyUser)) return;

    engine::Ref<AchievementItemCell>& cell = _achievementCells[achievement.Id];
    const engine::Node& original = tier->cell->GetNode();
    if (!cell) cell = original.Copy(original.Parent())->Get<AchievementItemCell>();
    const auto progress = std::ranges::find(_shown->Waiting, achievement.Id, &AchievementProgress::Id);
    const int amount = progress == _shown->Waiting.end() ? 0 : progress->UserCount;
    cell->SetAchievement(achievement, amount, isCompleted,
                         _shown->Atlas ? _shown->Atlas->Find(achievement.ImageName) : nullptr);
    cell->GetNode().MoveLast();    // cells of earlier profiles were made in another order
    cell->GetNode().SetActive(true);
    tier->emptyNote->SetActive(false);
}

}    // namespace Tessaro
