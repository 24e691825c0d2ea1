#include "engine/scene/theme.h"

#include "engine/scene/fields.h"
#include "engine/scene/xml_file.h"

namespace engine {
namespace {

template <class Entries> const auto& Named(const Entries& entries, std::string_view name, const char* kind) {
    const auto found = entries.find(name);
    if (found == entries.end()) throw FieldError(std::string(name) + " is no " + kind + " of the theme");
    return found->second;
}

}    // namespace

Theme::Theme(const std::string& path) {
    const XmlFile file(path, path);
    for (const XmlElement& entry : file.root.children) try {
            const auto text = [&](const char* name) {
                const std::string* value = entry.Find(name);
                if (!value) throw FieldError(std::string(name) + " is not set");
                return *value;
            };
            // Numbers and "#RRGGBB" only: a name would ask the theme that is being made here.
            const auto number = [](std::string_view value) {
                double result;
                FromField(value, result);
                return static_cast<float>(result);
            };
            const std::string name = text("name"), &kind = entry.name;
            bool isNew = true;
            if (kind == "color") {
                if (!text("value").starts_with('#')) throw FieldError(text("value") + " is no colour");
                Color color;
                FromField(text("value"), color);
                isNew = _colors.emplace(name, color).second;
            } else if (kind == "size") {
                isNew = _sizes.emplace(name, number(text("value"))).second;
            } else if (kind == "font") {
                const FontStyle font{text("family"), text("weight"), number(text("size")), number(text("lineHeight"))};
                isNew = _fonts.emplace(name, font).second;
            } else {
                throw FieldError("a theme has no " + kind);
            }
            if (!isNew) throw FieldError("a second " + kind + " is called " + name);
        } catch (const FieldError& error) { throw FieldError(file.At(entry.line) + error.what()); }
}

Color Theme::GetColor(std::string_view name) const { return Named(_colors, name, "colour"); }
float Theme::GetSize(std::string_view name) const { return Named(_sizes, name, "number or size"); }
const FontStyle& Theme::GetFont(std::string_view name) const { return Named(_fonts, name, "font"); }

const Theme& GetTheme() {
    static const Theme theme("assets/theme.xml");
    return theme;
}

}    // namespace engine
