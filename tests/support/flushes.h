#pragma once
#include <atomic>
#include <string>

#include "engine/base/event.h"

namespace tests {

// A file or folder that would be flushed to the disk. A listener that sets `error` lets it fail.
struct Flush {
    const std::string path;
    int error = 0;
};

// Tests don't wait for the disk, as each of their thousands of flushes can take seconds on a busy one. This tells of
// them instead, on the thread that would wait.
inline engine::SharedEvent<Flush&> OnFlush;

inline std::atomic<bool> hasHardLinks = true;    // a memory card's file system has none

}    // namespace tests
