#include "tests/support/failure.h"

#include <execinfo.h>
#include <fmt/format.h>
#include <link.h>

#include <cstring>
#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "engine/base/text.h"
#include "engine/device/program.h"
#include "tests/support/enum_printer.h"

namespace tests {

std::string LineOfTest() {
    std::uintptr_t start = 0;    // where the program is loaded; it comes first
    dl_iterate_phdr(
        [](dl_phdr_info* info, std::size_t, void* start) {
            *static_cast<std::uintptr_t*>(start) = info->dlpi_addr;
            return 1;
        },
        &start);
    void* calls[256];
    const int count = backtrace(calls, std::size(calls));
    std::vector<std::string> arguments{"-Cfie", std::filesystem::canonical("/proc/self/exe")};
    for (int i = 0; i < count; ++i)    // each points behind its call
        arguments.push_back(fmt::format("{:#x}", reinterpret_cast<std::uintptr_t>(calls[i]) - start - 1));
    std::istringstream lines(engine::RunProgram("addr2line", arguments).output);
    for (std::string function, place; std::getline(lines, function) && std::getline(lines, place);)
        if (function.ends_with("::TestBody()"))
            return engine::Split(place.substr(place.rfind("/tests/") + 1), " ")[0] + ": ";    // or the whole place
    return "";
}

void GiveUp(const std::string& reason) { throw std::runtime_error(LineOfTest() + reason); }

// `list` is like "... values = {(Colour)-1, Colour::Red, Colour::Green, (Colour)2}; ...".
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
