#pragma once
#include "engine/ui/image.h"
#include "shell/screens/BaseView.h"
#include "table/tournament/ITournamentGame.h"

namespace Tessaro {

class TournamentGameBaseUIView : public BaseView, public ITournamentGameBaseUIView {
public:
    void SetTournamentType(bool isGoldTournament) override;

    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::Ref<engine::Image>> backgroundImages;
    engine::SpritePtr goldBackgroundSprite, silverBackgroundSprite;
};

}    // namespace Tessaro
