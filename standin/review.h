#pragma once
#include "engine/device/review.h"

namespace standin {

// Stands in for the phone's review dialog: its two steps give the answers below.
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
