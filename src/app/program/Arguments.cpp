#include "app/program/Arguments.h"

#include <filesystem>

namespace Tessaro {

const std::string& Arguments::Value() {
    if (AtEnd() || _words[_next].empty()) throw UsageError(_option + " needs a value");
    return _words[_next++];
}

std::string Arguments::Path() { return std::filesystem::absolute(Value()); }

}    // namespace Tessaro
