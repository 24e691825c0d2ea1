#include "core_runtime/util/CommandLine.h"

#include <stdexcept>
#include <vector>

#include "core_runtime/results/Preconditions.h"
#include "engine/base/text.h"
#include "engine/device/program.h"

namespace Vantor::Core::Util::CommandLine {

namespace {

std::vector<std::string> SplitArguments(const std::string& text) {
    std::vector<std::string> arguments;
    bool inside = false, quoted = false;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const bool escaped = text.compare(at, 2, "\\\"") == 0;
        if (!quoted && std::string_view(" \t\r\n").find(text[at]) != std::string_view::npos) {
            inside = false;
            continue;
        }
        if (!std::exchange(inside, true)) arguments.emplace_back();
        if (text[at] == '"') quoted = !quoted;
        else arguments.back() += text[at += escaped];
    }
    return arguments;
}

std::string WithOneBreak(const std::string& output) {
    if (output.empty()) return output;
    const std::size_t start = std::min(output.find_first_not_of("\r\n"), output.size());
    return output.substr(start, output.find_last_not_of("\r\n") + 1 - start) + '\n';
}

}    // namespace

CommandLineResults Run(const std::string& fileName, const std::string& arguments) {
    CommandLineResults results;
    constexpr const char* tooLong = "Command line argument string is too long!";
    if (!ErrorHandling::Preconditions::True(engine::Utf16Length(arguments) <= kMaxCommandLine, tooLong)) {
        results.Exception = std::make_exception_ptr(std::invalid_argument(tooLong));
        return results;
    }
    try {
        const engine::ProgramResult program = engine::RunProgram(fileName, SplitArguments(arguments));
        results.ExitCode = program.exitCode;
        results.StdOut = WithOneBreak(program.output);
        results.StdErr = WithOneBreak(program.errors);
        results.CombinedOutput = results.StdOut + results.StdErr;
    } catch (...) { results.Exception = std::current_exception(); }
    return results;
}

CommandLineResults RunAndThrowOnError(const std::string& fileName, const std::string& arguments) {
    const CommandLineResults results = Run(fileName, arguments);
    if (results.ExitCode != 0) throw std::runtime_error(results.CombinedOutput);
    if (results.Exception) std::rethrow_exception(results.Exception);
    return results;
}

}    // namespace Vantor::Core::Util::CommandLine
