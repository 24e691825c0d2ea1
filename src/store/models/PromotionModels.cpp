#include "store/models/PromotionModels.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "shell/prefs/IPrefs.h"
#include "shell/utils/Constants.h"

namespace Tessaro {
namespace {

namespace PrefKey = Constants::UserSpecificPrefKey;

// A moment at which a promotion popup may show by itself.
struct PromotionMoment {
    PopupSource Source;
    bool PromotionExperiment::* IsAllowed;
    int PromotionExperiment::* ShowCount;
    const char* PromotionKeys::* CountKey;
};

constexpr PromotionMoment PromotionMoments[] = {
    {PopupSource::MainMenu, &PromotionExperiment::IsMainMenu, &PromotionExperiment::PopupShowCountForMainMenu,
     &PromotionKeys::MainMenuCount},
    {PopupSource::AfterGame, &PromotionExperiment::IsAfterGame, &PromotionExperiment::PopupShowCountForAfterGame,
     &PromotionKeys::AfterGameCount},
    {PopupSource::NotEnoughChip, &PromotionExperiment::IsNotEnough,
     &PromotionExperiment::PopupShowCountForNotEnoughChip, &PromotionKeys::NotEnoughChipCount}};

}    // namespace

const PromotionKeys WatchAdVaroModel::Keys{
    PrefKey::WatchAdPopupLastShownKey, PrefKey::WatchAdPopupClickKey, PrefKey::WatchAdPopupMainMenuShowCount,
    PrefKey::WatchAdPopupAfterGameShowCount, PrefKey::WatchAdPopupNotEnoughChipShowCount};
const PromotionKeys InviteVaroModel::Keys{PrefKey::InvitePopupLastShownKey, PrefKey::InvitePopupClickKey,
                                          PrefKey::InvitePopupMainMenuShowCount, PrefKey::InvitePopupAfterGameShowCount,
                                          PrefKey::InvitePopupNotEnoughChipShowCount};

const engine::EnumNames& NamesOf(PopupSource) {
    using enum PopupSource;
    static const auto names = engine::MakeEnumNames<PopupSource>({{MainMenu, "MainMenu"},
                                                                  {AfterGame, "AfterGame"},
                                                                  {NotEnoughChip, "NotEnoughChip"},
                                                                  {Widget, "Widget"},
                                                                  {FriendsView, "FriendsView"},
                                                                  {None, "None"}});
    return names;
}

const engine::EnumNames& NamesOf(PopupType) {
    using enum PopupType;
    static const auto names =
        engine::MakeEnumNames<PopupType>({{None, "None"}, {WatchAd, "WatchAd"}, {Invite, "Invite"}});
    return names;
}

void PromotionVaroModel::SetExperiment(const PromotionExperiment& experiment) {
    PromotionExperiment::operator=(experiment);
    IsInitialized = true;
}

bool PromotionVaroModel::MayShow(int mostInADay) const {
    return std::ranges::any_of(PromotionMoments, [&](const PromotionMoment& moment) {
        return moment.Source == Source && this->*moment.IsAllowed && this->*moment.ShowCount < mostInADay;
    });
}

void PromotionVaroModel::CountShowing(IPrefs& prefs, const PromotionKeys& keys, const std::string& userId) {
    const engine::DateTime now = engine::clock.LocalNow();
    const bool isAnotherDay = now.Day() != LastShowTime.Day();
    for (const PromotionMoment& moment : PromotionMoments) {
        int& count = this->*moment.ShowCount;
        const bool isThisMoment = moment.Source == Source;
        if (isAnotherDay) count = 0;
        if (isThisMoment) ++count;
        if (isAnotherDay || isThisMoment) prefs.SetInt(engine::Format(keys.*moment.CountKey, userId), count);
        if (!isThisMoment) continue;
        LastShowTime = now;
        prefs.SetData(engine::Format(keys.LastShown, userId), now);
    }
}

PopupType ShownPopupList::GetNextPopupTypeToShow() const {
    using enum PopupType;
    const auto last = LastShownPopups.rbegin();
    return LastShownPopups.size() >= 2 && last[0] == WatchAd && last[1] == WatchAd ? Invite : WatchAd;
}

}    // namespace Tessaro
