#pragma once
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/enum_names.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class IPrefs;

enum class PopupSource { MainMenu = 0, AfterGame = 1, NotEnoughChip = 2, Widget = 3, FriendsView = 4, None = 5 };
enum class PopupType { None = 0, WatchAd = 1, Invite = 2 };
const engine::EnumNames& NamesOf(PopupSource);
const engine::EnumNames& NamesOf(PopupType);

// At which moments an experiment allows a promotion popup, and how often it was shown on the day of its last showing.
struct PromotionExperiment {
    bool IsMainMenu = false, IsAfterGame = false, IsNotEnough = false;
    engine::DateTime LastShowTime = {}, LastClickTime = {};
    int PopupShowCountForMainMenu = 0, PopupShowCountForAfterGame = 0, PopupShowCountForNotEnoughChip = 0;
};

// The preferences that keep a popup's showings, with the user's id as {0}.
struct PromotionKeys {
    const char *LastShown, *LastClick, *MainMenuCount, *AfterGameCount, *NotEnoughChipCount;
};

struct PromotionVaroModel : PromotionExperiment, IClearable {
    bool IsInitialized = false;                // since the experiments last changed
    PopupSource Source = PopupSource::None;    // of the current showing

    void SetExperiment(const PromotionExperiment& experiment);
    bool MayShow(int mostInADay) const;    // by itself, at the moment that Source names
    void CountShowing(IPrefs& prefs, const PromotionKeys& keys, const std::string& userId);
    void Clear() override { *this = {}; }
};
struct WatchAdVaroModel : PromotionVaroModel {
    static const PromotionKeys Keys;
};
struct InviteVaroModel : PromotionVaroModel {
    static const PromotionKeys Keys;
};

struct ShownPopupList : IClearable {
    std::vector<PopupType> LastShownPopups;    // oldest first

    PopupType GetNextPopupTypeToShow() const;    // the invitation after every two videos
    void Clear() override { LastShownPopups.clear(); }
};

}    // namespace Tessaro
