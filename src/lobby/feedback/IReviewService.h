#pragma once

namespace Tessaro {

struct IReviewService {
    virtual ~IReviewService() = default;
    virtual void ShowReview() = 0;    // lets the player rate the game in the store
};

struct DummyReviewService : IReviewService {
    void ShowReview() override {}
};

}    // namespace Tessaro
