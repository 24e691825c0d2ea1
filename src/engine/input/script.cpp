#include "engine/input/script.h"

#include <optional>
#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/input/input.h"
#include "engine/scene/fields.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr double patience = 10;

template <class T> T Read(std::string_view text) {
    T value{};
    FromField(text, value);
    return value;
}

std::optional<Vec2> PlaceIn(const std::string& text) {
    try {
        return Read<Vec2>(text);
    } catch (const FieldError&) { return {}; }
}

}    // namespace

InputScript::InputScript(const std::string& path) : _path(path) {
    int number = 0;
    for (const std::string& text : files::ReadLines(path)) {
        ++number;
        const std::string_view line = Trim(text);
        if (line.empty() || line.front() == '#') continue;
        const auto blank = std::min(line.find(' '), line.size());
        _lines.push_back({number, std::string(line.substr(0, blank)), std::string(Trim(line.substr(blank)))});
    }
}

bool InputScript::Step() {
    if (!input.IsIdle()) return true;
    if (_next == _lines.size()) return false;
    const Line& line = _lines[_next];
    const double now = clock.UnscaledTime();
    if (_since < 0) _since = now;
    const auto fail = [&](const std::exception& error) {
        throw std::runtime_error(_path + ":" + std::to_string(line.number) + ": " + error.what());
    };
    try {
        if (line.what == "wait" && now - _since < Read<double>(line.with)) return true;
        Do(line);
    } catch (const std::invalid_argument& error) {    // the node isn't there yet
        if (now - _since < patience) return true;
        fail(error);
    } catch (const FieldError& error) { fail(error); }
    ++_next;
    _since = -1;
    return true;
}

void InputScript::Do(const Line& line) {
    const std::string& with = line.with;
    const auto place = PlaceIn(with);
    if (line.what == "click") {
        place ? input.Press(*place) : input.Press(with);
        input.Wait();
        input.Release();
    } else if (line.what == "press") {
        place ? input.Press(*place) : input.Press(with);
    } else if (line.what == "move") {
        place ? input.MoveTo(*place) : input.MoveTo(with);
    } else if (line.what == "release") {
        input.Release();
    } else if (line.what == "drag") {
        const auto y = with.rfind(' '), x = y == with.npos || y == 0 ? with.npos : with.rfind(' ', y - 1);
        if (x == with.npos) throw FieldError("drag takes a node and two numbers");
        const Vec2 by = Read<Vec2>(std::string_view(with).substr(x + 1));
        input.Drag(Trim(std::string_view(with).substr(0, x)), by);
    } else if (line.what == "wheel") {
        input.TurnWheel(Read<Vec2>(with));
    } else if (line.what == "key") {
        input.PressKey(Read<Key>(with));
    } else if (line.what == "type") {
        input.Type(with);
    } else if (line.what != "wait") {
        throw FieldError("there is no " + line.what);
    }
}

}    // namespace engine
