#include "ads/game/popups/WatchAdPopupView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void WatchAdPopupView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Value("titleSpriteTr", titleSpriteTr);
    fields.Value("titleSpriteEn", titleSpriteEn);
    fields.Link("titleImage", titleImage);
    fields.Operation("OnClosePressed", this, &WatchAdPopupView::OnClosePressed);
    fields.Operation("OnWatchPressed", this, &WatchAdPopupView::OnWatchPressed);
}

void WatchAdPopupView::SetTitleImage(const std::string& languageCode) {
    titleImage->SetSprite(languageCode == "tr" ? titleSpriteTr : titleSpriteEn);
}

void WatchAdPopupView::OnClosePressed() {
    if (_listener) _listener->OnClosed();
}

void WatchAdPopupView::OnWatchPressed() {
    if (_listener) _listener->OnWatchAdButtonPressed();
}

}    // namespace Tessaro
