#pragma once
#include <exception>
#include <string>

namespace Vantor::Core::Util {

struct CommandLineResults {
    int ExitCode = 0;
    std::string StdOut, StdErr;    // each ends in one line break, unless it is empty
    std::exception_ptr Exception;
    std::string CombinedOutput;
};

// Runs another program, without a shell, and waits for its end. Arguments stand between blanks; one that holds blanks
// stands in double quotes, and a quote in it behind a backslash.
namespace CommandLine {

inline constexpr std::size_t kMaxCommandLine = 1536;    // 16-bit units

CommandLineResults Run(const std::string& fileName, const std::string& arguments);    // never throws
inline CommandLineResults RunSpecific(const std::string& fileName, const std::string& arguments,
                                      bool /*mayOpenWindow*/) {
    return Run(fileName, arguments);    // programs here open windows as they like
}
CommandLineResults RunAndThrowOnError(const std::string& fileName, const std::string& arguments);

}    // namespace CommandLine

}    // namespace Vantor::Core::Util
