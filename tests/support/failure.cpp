#include "tests/support/failure.h"

#include <cstring>
#include <stdexcept>

#include "engine/base/text.h"
#include "tests/support/enum_printer.h"
#ifdef __SANITIZE_ADDRESS__
#include <execinfo.h>
#include <sanitizer/common_interface_defs.h>
#endif

namespace tests {

std::string LineOfTest() {
#ifdef __SANITIZE_ADDRESS__
    void* calls[256];
    const int count = backtrace(calls, std::size(calls));
    for (int i = 0; i < count; ++i) {
        char place[1024] = {};
        __sanitizer_symbolize_pc(calls[i], "%f %s:%l", place, sizeof place);
        const char* const file = std::strstr(place, "TestBody") ? std::strstr(place, "tests/") : nullptr;
        if (file) return file + std::string(": ");
    }
#endif
    return "";
}

void GiveUp(const std::string& reason) { throw std::runtime_error(LineOfTest() + reason); }

// Such as "... values = {(Colour)-1, Colour::Red, Colour::Green, (Colour)2}; ...".
void PrintEnumerator(std::string_view list, std::int64_t value, std::ostream& out) {
    const std::size_t start = list.find("values = {") + std::strlen("values = {");
    const auto names = engine::Split(list.substr(start, list.rfind('}') - start), ", ");
    const std::int64_t place = value - FirstEnumerator;
    const bool isListed = names.size() == EnumeratorCount && place >= 0 && place < EnumeratorCount;
    const std::string name = isListed ? names[place] : "(";
    if (name.starts_with('(')) out << value;    // no member has it
    else out << name.substr(name.rfind(':') + 1);
}

}    // namespace tests
