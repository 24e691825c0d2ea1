/*
 * Holds the level-up popup's texts and star canvas, and keeps the base Show beside the one that
 * takes numbers.
 */
#pragma once
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "lobby/announcements/ILevelUpView.h"
#include "shell/screens/BaseView.h"

namespace Tessaro {

class LevelUpView : public BaseView, public ILevelUpView {
public:
    using BaseView::Show;
    void Show(int level, std::int64_t prize) override;
    void Describe(engine::Fields& fields) override;

private:
    // Place of the star canvas within the top UI layer.
    static constexpr int SortingOrder = 3;

    engine::Ref<engine::Text> levelText, levelPrize;
    engine::Ref<engine::Canvas> starCanvas;
};

}    // namespace Tessaro
