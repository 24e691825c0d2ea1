#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/bytes.h"

// What stands behind HttpRequest, and is for nobody else.
namespace engine::web {

using HeaderList = std::vector<std::pair<std::string, std::string>>;

struct Question {
    std::string method, address;
    HeaderList headers;
    Bytes body;
    std::size_t limit = 64 << 20;
    bool plainHttp = false;
    std::string certificates;            // a file of trusted ones, or empty
    std::optional<std::string> fault;    // why it can't be sent
};

struct Answer {
    int status = 0;
    std::optional<std::string> error;
    HeaderList headers;
    Bytes body;
};

struct Progress {
    std::atomic<float> up = 0, down = 0;
};

// All requests run on one thread, where `done` is called too.
void Start(std::int64_t id, Question question, std::shared_ptr<Progress> progress, std::function<void(Answer)> done);

// For a request that has ended they do nothing.
void Cancel(std::int64_t id);    // nobody is told
void TimeOut(std::int64_t id);

}    // namespace engine::web
