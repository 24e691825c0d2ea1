/*
 * Answers questions about the machine from the small text files under /proc, /sys and /etc, from
 * the C library and from SDL. The constructor only hands each Reading its function, which then
 * runs anew on each call until somebody sets a value. Files that can't be read count as empty, and
 * the functions turn that into a default such as "Unknown", 0 or "en-US".
 */
#include "engine/device/device.h"

#include <SDL.h>
#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <charconv>
#include <cstdlib>
#include <map>
#include <thread>

#include "engine/base/text.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

// One of the system's small files without the last line break; empty when there is none.
std::string ReadSystem(const std::string& path) try {
    return std::string(Trim(files::ReadText(path)));
} catch (const FileError&) { return {}; }

// Takes the number at the start and ignores what follows; text that doesn't begin with one gives
// 0. Unlike strtod it doesn't depend on the locale, which might want a decimal comma.
double ToNumber(std::string_view text) {
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// The value of the first line "name : value" or "name=value".
std::string ValueOf(std::string_view text, std::string_view name) {
    for (const std::string& line : Split(text, "\n"))
        if (const std::size_t sign = line.find_first_of(":=");
            sign != line.npos && Trim(line.substr(0, sign)) == name) {
            // The view must be cut from the line itself, as a substr of the string would be a
            // temporary that is gone before the return. Only the first sign separates, so the
            // value may contain others. A lone quote is no pair and stays.
            std::string_view value = Trim(std::string_view(line).substr(sign + 1));
            if (value.size() > 1 && value.front() == '"' && value.back() == '"')
                value = value.substr(1, value.size() - 2);
            return std::string(value);
        }
    return {};
}

std::string OrElse(std::string text, const char* otherwise) { return text.empty() ? otherwise : text; }

std::string ReadOperatingSystem() {
    utsname names{};
    ::uname(&names);
    // "6.1.0-18-amd64" becomes "6.1.0"; without a dash the whole release stays.
    const std::string release = names.release,
                      text = std::string(names.sysname) + ' ' + release.substr(0, release.find('-'));
    return text + ' ' + ValueOf(ReadSystem("/etc/os-release"), "PRETTY_NAME");
}

std::string ReadManufacturer() {
    const std::string vendor = ReadSystem("/sys/class/dmi/id/sys_vendor");
    const bool isRented = vendor == "Amazon EC2";    // callers would take it for a tablet of that maker
    return vendor.empty() || isRented ? "Unknown" : vendor;
}

int ReadProcessorMHz() {
    // The file has kHz, so 3600000 gives 3600. Where it is missing, the first processor's current
    // speed has to do, and the cast cuts its fraction: "2899.998" gives 2899.
    const double kiloHertz = ToNumber(ReadSystem("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"));
    return static_cast<int>(kiloHertz > 0 ? kiloHertz / 1000
                                          : ToNumber(ValueOf(ReadSystem("/proc/cpuinfo"), "cpu MHz")));
}

std::string ReadLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        // The first variable that isn't empty decides, even if it is "C": then the loop ends with
        // the default, and doesn't ask the weaker ones.
        if (!value || !*value) continue;
        const std::string locale = Replace(Split(value, ".").front(), "_", "-");    // "tr_TR.UTF-8"
        if (locale != "C" && locale != "POSIX") return locale;
        break;
    }
    return "en-US";
}

GraphicsInfo ReadGraphics() {
    // SDL keeps the current context per thread, so a thread without one gets this answer even
    // while another thread draws with OpenGL.
    if (!SDL_GL_GetCurrentContext()) return {"", "Software", 0, GraphicsApi::Software, ""};
    using GetString = const unsigned char* (*)(unsigned);
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const auto read = [&](unsigned name) {
        const auto* text = getString ? getString(name) : nullptr;
        return text ? std::string(reinterpret_cast<const char*>(text)) : std::string();
    };
    constexpr unsigned vendor = 0x1F00, renderer = 0x1F01, version = 0x1F02;
    return {read(vendor), read(renderer), 0, GraphicsApi::OpenGl, read(version)};
}

// Names of the input devices that have such a handler, as "mouse0" or "js1".
std::vector<std::string> InputDevices(std::string_view handler) {
    std::vector<std::string> names;
    for (const std::string& block : Split(ReadSystem("/proc/bus/input/devices"), "\n\n", /*skipEmpty=*/true)) {
        if (block.find('=' + std::string(handler)) == block.npos &&
            block.find(' ' + std::string(handler)) == block.npos)
            continue;
        // Skips the six characters of Name=" and ends at a quote before a line break, so that a
        // quote within the name doesn't cut it.
        const std::size_t start = block.find("Name=\"") + 6;
        names.push_back(block.substr(start, block.find("\"\n", start) - start));
    }
    return names;
}

// Large blocks are mapped on their own and counted only in hblkhd, so they are added to either
// part. With 10 MB in the arenas, 6 of them in use, and 4 MB mapped, 14 are reserved and 10 used.
std::int64_t HeapBytes(std::size_t (*part)(const struct mallinfo2&)) {
    const auto info = ::mallinfo2();
    return static_cast<std::int64_t>(part(info) + info.hblkhd);
}

}    // namespace

BatteryInfo ReadBattery(const std::string& directory) try {
    for (const std::string& supply : files::ListDirectories(directory)) {
        // Wireless mice and the like report their batteries here as well, with this scope. The
        // first battery that remains is the answer; a second one isn't added.
        const bool isOfMouse = ReadSystem(supply + "/scope") == "Device";
        if (ReadSystem(supply + "/type") != "Battery" || isOfMouse) continue;
        static const std::map<std::string, BatteryState> states = {{"Charging", BatteryState::Charging},
                                                                   {"Discharging", BatteryState::Discharging},
                                                                   {"Not charging", BatteryState::NotCharging},
                                                                   {"Full", BatteryState::Full}};
        const auto state = states.find(ReadSystem(supply + "/status"));
        return {.level = static_cast<float>(ToNumber(ReadSystem(supply + "/capacity")) / 100),
                .state = state == states.end() ? BatteryState::Unknown : state->second};
    }
    return {};
} catch (const FileError&) { return {}; }    // there is no such directory

// Nothing is read here, so the global device can be made before SDL starts. The lambdas must not
// capture anything, as Reading keeps a plain function pointer. MemoryMB divides between the
// multiplications to keep the numbers small: 4194304 pages of 4096 bytes give 4096, then 16777216,
// then 16384 MB.
Device::Device()
    : OperatingSystem(ReadOperatingSystem)
    , Manufacturer(ReadManufacturer)
    , Model([] { return OrElse(ReadSystem("/sys/class/dmi/id/product_name"), "PC"); })
    , Processor([] { return OrElse(ValueOf(ReadSystem("/proc/cpuinfo"), "model name"), "Unknown"); })
    , ProcessorMHz(ReadProcessorMHz)
    , ProcessorCount([] { return static_cast<int>(std::thread::hardware_concurrency()); })
    , MemoryMB([] { return static_cast<int>(::sysconf(_SC_PHYS_PAGES) / 1024 * ::sysconf(_SC_PAGESIZE) / 1024); })
    , Locale(ReadLocale)
    , Graphics(ReadGraphics)
    , Battery([] { return ReadBattery("/sys/class/power_supply"); })
    , HasMouse([] { return !InputDevices("mouse").empty(); })
    , HasTouch([] { return SDL_GetNumTouchDevices() > 0; })
    , Joysticks([] { return InputDevices("js"); }) {}

std::int64_t Device::MemoryBytes(std::string_view counter) const {
    if (counter == "Total Used Memory") return HeapBytes([](const auto& info) { return info.uordblks; });
    if (counter == "Total Reserved Memory") return HeapBytes([](const auto& info) { return info.arena; });
    if (counter != "System Used Memory") return 0;
    // The file counts pages, not bytes: 1200 resident pages of 4096 bytes are 4915200.
    const auto pages = Split(ReadSystem("/proc/self/statm"), " ");    // size, resident, ...
    return pages.size() < 2 ? 0 : static_cast<std::int64_t>(ToNumber(pages[1])) * ::sysconf(_SC_PAGESIZE);
}

void Device::KeepAwake(bool awake) {
    if (awake) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

void Device::SetClipboard(const std::string& text) {
    // Clipboard makes the same choice. Text that was set before the video started stays in
    // _clipboard and isn't passed on to the system.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
    else _clipboard = text;
}

std::string Device::Clipboard() const {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return _clipboard;
    char* text = SDL_GetClipboardText();
    // SDL hands over memory that the caller must free, so the text is copied first.
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

}    // namespace engine
