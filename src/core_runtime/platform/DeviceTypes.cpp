#include "core_runtime/platform/DeviceTypes.h"

#include "engine/base/number_text.h"
#include "engine/base/text.h"

namespace Vantor::Core::Platform {

const engine::EnumNames& NamesOf(Platform) {
    static const auto names = engine::MakeEnumNames<Platform>({{Platform::iOS, "iOS"},
                                                               {Platform::Android, "Android"},
                                                               {Platform::Amazon, "Amazon"},
                                                               {Platform::Windows, "Windows"},
                                                               {Platform::macOS, "macOS"},
                                                               {Platform::Web, "Web"},
                                                               {Platform::Editor, "Editor"},
                                                               {Platform::Unknown, "Unknown"},
                                                               {Platform::NoValue, "NoValue"}});
    return names;
}

std::optional<Version> Version::Parse(std::string_view text) {
    const auto parts = engine::Split(text, ".");
    if (parts.size() < 2 || parts.size() > 4) return {};
    int numbers[4] = {0, 0, -1, -1};
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!engine::TryParseNumber(parts[i], engine::NumberStyle::Whole, numbers[i]) || numbers[i] < 0) return {};
    return Version{numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::string Version::ToString() const {
    std::string text = std::to_string(Major) + '.' + std::to_string(Minor);
    for (const int number : {Build, Revision})
        if (number >= 0) text += '.' + std::to_string(number);
    return text;
}

}    // namespace Vantor::Core::Platform
