#pragma once
#include <string>

#include "engine/ui/image.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

struct IWatchAdPopupListener {
    virtual ~IWatchAdPopupListener() = default;
    virtual void OnClosed() = 0;
    virtual void OnWatchAdButtonPressed() = 0;
};

struct IWatchAdPopupView : virtual IView {
    virtual void SetListener(engine::Ref<IWatchAdPopupListener> listener) = 0;
    virtual void SetTitleImage(const std::string& languageCode) = 0;
};

class WatchAdPopupView : public BaseView, public IWatchAdPopupView {
public:
    void SetListener(engine::Ref<IWatchAdPopupListener> listener) override { _listener = std::move(listener); }
    void SetTitleImage(const std::string& languageCode) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SpritePtr titleSpriteTr, titleSpriteEn;
    engine::Ref<engine::Image> titleImage;
    engine::Ref<IWatchAdPopupListener> _listener;
};

}    // namespace Tessaro
