#pragma once
#include "engine/device/review.h"

namespace standin {

// A store that answers the two steps of a review as told.
class Review : public engine::Review {
public:
    engine::ReviewAnswer request{.info = "review-1"}, launch;
    int launches = 0;

    engine::Task<engine::ReviewAnswer> RequestFlow() override { return AnswerLater(request); }

    engine::Task<engine::ReviewAnswer> LaunchFlow(const std::string&) override {
        ++launches;
        return AnswerLater(launch);
    }
};

}    // namespace standin
