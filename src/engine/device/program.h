#pragma once
#include <string>
#include <vector>

namespace engine {

struct ProgramResult {
    int exitCode = 0;    // 128 and the signal's number when one ended it
    std::string output, errors;
};

// Runs another program, without a shell, and waits for its end. `name` is looked up as a shell would. Throws
// std::system_error when it can't be started. For pool threads.
ProgramResult RunProgram(const std::string& name, const std::vector<std::string>& arguments);

bool IsProgramReplaced();    // whether this program's file was replaced or removed since it started

}    // namespace engine
