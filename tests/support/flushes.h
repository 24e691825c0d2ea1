#pragma once
#include <atomic>
#include <string>

#include "engine/base/event.h"

namespace tests {

// A file or folder that would go through to the disk; with an error number it fails.
struct Flush {
    const std::string path;
    int error = 0;
};

// Tests don't wait for the disk: they flush thousands of times, and while something else writes a lot, each flush can
// take seconds. This tells of them instead, on the thread that would wait.
inline engine::SharedEvent<Flush&> OnFlush;

inline std::atomic<bool> hasHardLinks = true;    // a memory card's file system has none

}    // namespace tests
