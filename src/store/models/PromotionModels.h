#pragma once
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/enum_names.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

enum class PopupSource { MainMenu = 0, AfterGame = 1, NotEnoughChip = 2, Widget = 3, FriendsView = 4, None = 5 };
enum class PopupType { None = 0, WatchAd = 1, Invite = 2 };
const engine::EnumNames& NamesOf(PopupSource);
const engine::EnumNames& NamesOf(PopupType);

// At which moments an experiment allows a promotion popup, and how often it was shown today.
struct PromotionExperiment {
    bool IsMainMenu = false, IsAfterGame = false, IsNotEnough = false;
    engine::DateTime LastShowTime = {}, LastClickTime = {};
    int PopupShowCountForMainMenu = 0, PopupShowCountForAfterGame = 0, PopupShowCountForNotEnoughChip = 0;

    int ShowCountToday(int PromotionExperiment::* count) const;    // the counts are those of the last showing's day
};

struct PromotionVaroModel : PromotionExperiment, IClearable {
    bool IsInitialized = false;                // since the assignments last changed
    PopupSource Source = PopupSource::None;    // of the current showing

    void SetExperiment(const PromotionExperiment& experiment);
    void Clear() override { *this = {}; }
};
struct WatchAdVaroModel : PromotionVaroModel {};
struct InviteVaroModel : PromotionVaroModel {};

struct ShownPopupList : IClearable {
    std::vector<PopupType> LastShownPopups;    // oldest first

    PopupType GetNextPopupTypeToShow() const;    // the invitation after every two videos
    void Clear() override { LastShownPopups.clear(); }
};

}    // namespace Tessaro
