/*
 * Shows the watch-ad popup's title in the player's language and passes its two button operations
 * to the listener. Describe must have linked the image and sprites before SetTitleImage is called.
 */
#include "ads/game/popups/WatchAdPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void WatchAdPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Value("titleSpriteTr", titleSpriteTr);
    fields.Value("titleSpriteEn", titleSpriteEn);
    fields.Link("titleImage", titleImage);
    fields.Operation("OnClosePressed", _listener, &IWatchAdPopupListener::OnClosed);
    fields.Operation("OnWatchPressed", _listener, &IWatchAdPopupListener::OnWatchAdButtonPressed);
}

void WatchAdPopupView::SetTitleImage(const std::string& languageCode) {
    // Only the exact code "tr" gets the Turkish title; "en", "de" or an empty code get the English
    // one.
    titleImage->SetSprite(languageCode == "tr" ? titleSpriteTr : titleSpriteEn);
}

}    // namespace Tessaro
