#pragma once
#include <vector>

#include "engine/ui/image.h"

namespace Tessaro {

// A row of hearts, one for each life.
class TournamentHeartView : public engine::Component {
public:
    static constexpr int MostHearts = 20;    // whatever the server says

    void SetInitialCount(int count);    // adds copies of the first heart; never takes one away
    virtual void SetActiveCount(int count);

    void Describe(engine::Fields& fields) override;

protected:
    std::vector<engine::Ref<engine::Image>> hearts;

private:
    engine::SpritePtr activeSprite, inactiveSprite;
};

}    // namespace Tessaro
