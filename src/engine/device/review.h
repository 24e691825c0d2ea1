#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/async/task.h"

namespace engine {

struct ReviewAnswer {
    std::string error = {};                  // the name of the store's code; empty when all went well
    std::optional<std::string> info = {};    // of a request: what the launch needs
};

// The store's sheet on which the player rates the program. Main thread only; each call is answered in a later frame.
// This base class is for a machine without a store: both calls fail.
class Review {
public:
    static constexpr char NoStoreError[] = "PlayStoreNotFound";

    virtual ~Review() = default;
    virtual Task<ReviewAnswer> RequestFlow();
    virtual Task<ReviewAnswer> LaunchFlow(const std::string& info);

protected:
    static Task<ReviewAnswer> AnswerLater(ReviewAnswer answer);
};

inline std::shared_ptr<Review> review = std::make_shared<Review>();

}    // namespace engine
