#pragma once
#include <stdexcept>
#include <string>
#include <vector>

namespace Tessaro {

// The command line, or a file that it names, is wrong.
struct UsageError : std::invalid_argument {
    using std::invalid_argument::invalid_argument;
};

// A program's command line, read from left to right.
class Arguments {
public:
    explicit Arguments(std::vector<std::string> words) : _words(std::move(words)) {}

    bool AtEnd() const { return _next == _words.size(); }
    const std::string& NextOption() { return _option = _words[_next++]; }

    // The last option's value. These throw UsageError when there is none.
    const std::string& Value();
    std::string Path();    // absolute, since the program changes its working folder

private:
    const std::vector<std::string> _words;
    std::size_t _next = 0;
    std::string _option;
};

}    // namespace Tessaro
