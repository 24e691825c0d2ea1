#pragma once
#include "engine/async/task.h"
#include "lobby/feedback/IReviewService.h"

namespace Tessaro {

// The store's own sheet inside the game; where that fails, the game's page in the store.
class AndroidReviewService : public IReviewService, public engine::TaskOwner {
public:
    void ShowReview() override { engine::ReportIfFails(RunReview()); }

private:
    engine::Task<> RunReview();
};

}    // namespace Tessaro
