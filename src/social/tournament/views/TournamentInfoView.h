/*
 * The rules popup: its owner sets the listener first, which also collects the texts, and then
 * fills them by number.
 */
#pragma once
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "social/tournament/ITournamentViews.h"

namespace Tessaro {

class TournamentInfoView : public BaseView, public ITournamentInfoView {
public:
    void SetListener(engine::Ref<ITournamentInfoListener> listener) override;
    void SetInfoText(int index, const std::string& text) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Node> rulesParent;
    // Empty until SetListener; the order of the texts decides their numbers.
    std::vector<engine::Ref<engine::Text>> _ruleTexts;
};

}    // namespace Tessaro
