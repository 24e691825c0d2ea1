/*
 * Declares the watch-ad popup's view and the two interfaces between it and its controller: the
 * controller sets the title through one, and presses return through the other. The view holds no
 * ad state.
 */
#pragma once
#include <string>

#include "engine/ui/image.h"
#include "shell/screens/BaseView.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IWatchAdPopupListener {
    virtual ~IWatchAdPopupListener() = default;
    virtual void OnClosed() = 0;
    virtual void OnWatchAdButtonPressed() = 0;
};

struct IWatchAdPopupView : IListenedView<IWatchAdPopupListener> {
    virtual void SetTitleImage(const std::string& languageCode) = 0;
};

class WatchAdPopupView : public BaseView, public IWatchAdPopupView {
public:
    void SetTitleImage(const std::string& languageCode) override;
    void Describe(engine::Fields& fields) override;

private:
    // Two title images, filled by Describe; a further language needs a sprite here, a field there
    // and a case in SetTitleImage.
    engine::SpritePtr titleSpriteTr, titleSpriteEn;
    engine::Ref<engine::Image> titleImage;
};

}    // namespace Tessaro
