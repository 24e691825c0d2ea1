#pragma once
#include <optional>
#include <vector>

#include "engine/assets/sprite_atlas.h"
#include "social/gifts/GiftItem.h"
#include "social/profile/ProfileSectionView.h"

namespace Tessaro {

struct IGiftSectionListener {
    virtual ~IGiftSectionListener() = default;
    virtual void OnGiftSelected(int giftId) = 0;
    virtual void OnGiftSectionEnabled() = 0;
};

// The gifts that cost something: the highest category first, and in each the cheapest.
class GiftSectionView : public ProfileSectionView, public IGiftSectionView {
public:
    struct Atlases {
        const engine::SpriteAtlas *Base = nullptr, *Theme = nullptr;
    };

    Tessaro::ProfileSection ProfileSection() const override { return Tessaro::ProfileSection::Gifts; }
    void SetListener(engine::Ref<IGiftSectionListener> listener) { _listener = std::move(listener); }
    bool HasCells() const { return _giftCells.has_value(); }
    void CreateCells(std::vector<Gift> gifts, Atlases atlases, const GiftConditions& conditions);
    void RefreshCells(const GiftConditions& conditions);
    void OnGiftClicked(int id) override;

    void OnEnabled() override { StartRoutine(ReportEnabled()); }
    void Describe(engine::Fields& fields) override;

private:
    struct TabTemplate {
        int category = 0;
        engine::Ref<GiftItem> item;    // hidden
        void Describe(engine::Fields& fields);
    };
    engine::Routine ReportEnabled();

    std::vector<TabTemplate> tabTemplates;
    std::optional<std::vector<engine::Ref<GiftItem>>> _giftCells;
    engine::Ref<IGiftSectionListener> _listener;
};

}    // namespace Tessaro
