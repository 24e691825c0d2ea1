#include "dev_scenarios/samples/Samples.h"
#include "store/models/TimeBonusModel.h"
#include "store/time_bonus/TimeBonusManager.h"
#include "store/time_bonus/TimeBonusView.h"

namespace Tessaro {

void AddStoreSamples(engine::ViewSamples& samples) {
    samples.Add("TimeBonus", [](engine::Node& node) {
        const auto model = TimeBonusManager::MakeModel();
        model->CurrentStage = 2;
        model->PassedTime = 446;
        auto& view = *node.Get<TimeBonusView>();
        view.Initialize(model, {}, {});
        view.OnClick();
    });
    samples.Add("TimeBonusItem", [](engine::Node& node) {
        node.Get<TimeBonusItemView>()->Initialize(500, /*isClaimed=*/false, /*isTicking=*/true, 1200,
                                                  /*onClick=*/nullptr, 446);
    });
}

}    // namespace Tessaro
