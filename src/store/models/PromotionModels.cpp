#include "store/models/PromotionModels.h"

#include "engine/base/clock.h"

namespace Tessaro {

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

int PromotionExperiment::ShowCountToday(int PromotionExperiment::* count) const {
    return LastShowTime.Date() == engine::clock.LocalNow().Date() ? this->*count : 0;
}

void PromotionVaroModel::SetExperiment(const PromotionExperiment& experiment) {
    PromotionExperiment::operator=(experiment);
    IsInitialized = true;
}

PopupType ShownPopupList::GetNextPopupTypeToShow() const {
    using enum PopupType;
    const auto last = LastShownPopups.rbegin();
    return LastShownPopups.size() >= 2 && last[0] == WatchAd && last[1] == WatchAd ? Invite : WatchAd;
}

}    // namespace Tessaro
