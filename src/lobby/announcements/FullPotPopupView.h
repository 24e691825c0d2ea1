/*
 * Joins the shared base view to the popup's interface, adding only its own field description.
 */
#pragma once
#include "lobby/announcements/IFullPotPopupView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class FullPotPopupView : public BaseView, public IFullPotPopupView {
public:
    void Describe(engine::Fields& fields) override;
};

}    // namespace Tessaro
