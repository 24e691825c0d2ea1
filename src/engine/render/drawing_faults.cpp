/*
 * Walks an SVG tree in document order and gathers into one text what would be left out or drawn
 * otherwise. FindDrawingFaults checks the root's size and hands its children to Search, where
 * LookInside and LookAt call each other down the tree. Gradients are remembered on the way, so a
 * shape's paint is judged by what stood before it.
 */
#include "engine/render/drawing_faults.h"

#include <algorithm>
#include <pugixml.hpp>
#include <set>
#include <string_view>

#include "engine/base/text.h"

namespace engine {
namespace {

bool IsOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::ranges::find(names, name) != names.end();
}

// What style="…" says comes before the attribute of that name.
std::string_view Property(const pugi::xml_node& node, const char* name) {
    // The first entry of that name wins: asked for stroke in "fill:red; stroke: none", the first
    // turn cuts off "fill:red" and the second returns "none". The result points into the
    // document's text and must not outlive it.
    std::string_view style = node.attribute("style").value();
    while (!style.empty()) {
        const std::string_view entry = style.substr(0, style.find(';'));
        style.remove_prefix(std::min(entry.size() + 1, style.size()));
        const std::size_t colon = std::min(entry.find(':'), entry.size());
        if (Trim(entry.substr(0, colon)) == name) return Trim(entry.substr(std::min(colon + 1, entry.size())));
    }
    return node.attribute(name).value();
}

bool IsSeen(const pugi::xml_node& node) {
    const std::string_view name = node.name();
    const bool isForeign = name.find(':') != name.npos && !name.starts_with("svg:");    // a program's own notes
    const bool canBeBlank = name == "text" || name == "style";
    const auto hasText = [](const pugi::xml_node& part) { return *part.value() != '\0'; };
    return !name.empty() && !isForeign && !IsOneOf(name, {"defs", "title", "desc", "metadata", "script"}) &&
           Property(node, "display") != "none" && !(canBeBlank && !node.find_node(hasText));
}

// Goes through a drawing in the order of the library that draws it, which knows only the gradients that came before.
class Search {
public:
    void LookInside(const pugi::xml_node& parent, bool isSeen, bool isTranslucent) {
        for (const pugi::xml_node& node : parent.children()) LookAt(node, isSeen, isTranslucent);
    }
    void Add(const std::string& fault) { faults += (faults.empty() ? "" : ", ") + fault; }

    std::string faults;

private:
    // Also at what isn't seen, as it may hold gradients.
    void LookAt(const pugi::xml_node& node, bool isSeen, bool isTranslucent) {
        const std::string_view name = node.name();
        if (name == "linearGradient" || name == "radialGradient") {
            // A gradient that isn't kept here makes each seen shape that names it a fault.
            if (IsOneOf(node.attribute("spreadMethod").value(), {"", "pad"}))    // none is drawn repeated
                _gradients.insert(std::string("url(#") + node.attribute("id").value() + ")");
            return;
        }
        const bool isShape = IsOneOf(name, {"g", "path", "rect", "circle", "ellipse", "line", "polyline", "polygon"});
        isSeen = isSeen && IsSeen(node);
        const std::string_view lost = isSeen && isShape ? LostProperty(node, isTranslucent) : "";
        if (isSeen && (!isShape || !lost.empty()))
            Add("<" + std::string(name) + " id=\"" + node.attribute("id").value() + "\">" +
                (isShape ? "'s " + std::string(lost) : ""));
        // What lies in an element that isn't a shape gets no entry of its own, since that of the
        // element covers it.
        LookInside(node, isSeen && isShape, isTranslucent || !IsOneOf(Property(node, "opacity"), {"", "1"}));
    }

    // Gives the first property that is lost, or "". A paint is looked up as far as its bracket,
    // "url(#a) red" as "url(#a)". Without a bracket npos + 1 is 0, and the empty text is never
    // among the gradients.
    std::string_view LostProperty(const pugi::xml_node& shape, bool isTranslucent) const {
        const auto has = [&](const char* name) { return !IsOneOf(Property(shape, name), {"", "none", "normal"}); };
        for (const char* name : {"fill", "stroke"})
            if (const std::string_view paint = Property(shape, name);
                paint.starts_with("url(") && !_gradients.contains(paint.substr(0, paint.find(')') + 1)))
                return name;
        for (const char* name :
             {"clip-path", "mask", "filter", "marker", "marker-start", "marker-mid", "marker-end", "mix-blend-mode"})
            if (has(name)) return name;
        // Even an opacity of 1 counts here.
        if (isTranslucent && has("opacity")) return "opacity";    // it would replace that of its group
        // A missing word is at npos, the largest number: "stroke" alone comes before fill, while
        // "" and "normal" give npos twice and pass.
        const std::string_view order = Property(shape, "paint-order");
        return has("stroke") && order.find("stroke") < order.find("fill") ? "paint-order" : "";
    }

    std::set<std::string, std::less<>> _gradients;    // as shapes name them
};

}    // namespace

std::string FindDrawingFaults(const pugi::xml_node& svg) {
    Search search;
    for (const char* side : {"width", "height"}) {
        const std::string_view length = svg.attribute(side).value();
        // In "48mm" the last digit is at 1, so the unit is "mm". Without a digit npos + 1 is 0 and
        // the whole value is the unit, which is empty for a missing attribute.
        const std::string_view unit = length.substr(length.find_last_of("0123456789.") + 1);
        if (!unit.empty() && unit != "px") search.Add(std::string(side) + "=\"" + std::string(length) + "\"");
    }
    search.LookInside(svg, /*isSeen=*/true, /*isTranslucent=*/false);
    return search.faults;
}

}    // namespace engine
