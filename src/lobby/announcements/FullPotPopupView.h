#pragma once
#include "lobby/announcements/IFullPotPopupView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class FullPotPopupView : public BaseView, public IFullPotPopupView {
public:
    void SetListener(engine::Ref<IFullPotPopupListener> listener) override { _listener = std::move(listener); }
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<IFullPotPopupListener> _listener;
};

}    // namespace Tessaro
