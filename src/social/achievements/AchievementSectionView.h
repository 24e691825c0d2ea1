#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/assets/sprite_atlas.h"
#include "shell/ui/TabView.h"
#include "social/achievements/AchievementItemCell.h"
#include "social/models/UserProfile.h"
#include "social/profile/ProfileSectionView.h"

namespace Tessaro {

// A player's achievements, with a tab for each tier. Of other players only those that they completed.
class AchievementSectionView : public ProfileSectionView {
public:
    struct Achievements {
        std::shared_ptr<const engine::SpriteAtlas> Atlas;    // may be null
        std::vector<Achievement> Catalogue;
        std::vector<AchievementProgress> Waiting;
        std::vector<CompletedAchievement> Completed;
        bool IsMyUser = false;
    };

    Tessaro::ProfileSection ProfileSection() const override { return Tessaro::ProfileSection::Achievements; }
    void SetAchievements(Achievements achievements);
    void SetTabInfo(AchievementType type, int completed, int total);

    void OnEnabled() override { StartRoutine(BuildCells()); }
    void OnDisabled() override { tabView->SelectTabWithIndex(0); }    // for the next player
    void Describe(engine::Fields& fields) override;

private:
    struct Tier {
        engine::Ref<AchievementItemCell> cell;    // hidden, to make copies of
        engine::Ref<engine::Text> label;
        engine::TextKey name;
        engine::Ref<engine::Node> emptyNote;
        void Describe(engine::Fields& fields);
    };
    const Tier* TierOf(AchievementType type) const;    // null for one that the view doesn't have
    engine::Routine BuildCells();
    void HideCells();
    void ShowCell(const Achievement& achievement);

    engine::Ref<TabView> tabView;
    std::vector<Tier> tabTemplates;                                       // bronze, silver, gold
    std::map<int, engine::Ref<AchievementItemCell>> _achievementCells;    // by id
    std::optional<Achievements> _shown;
};

}    // namespace Tessaro
