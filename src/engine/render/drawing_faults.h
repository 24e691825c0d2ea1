#pragma once
#include <string>

namespace pugi {
class xml_node;
}

namespace engine {

// What a drawing program shows of an SVG, and we leave out or draw otherwise; what is hidden doesn't count. For people:
// `width="48mm", <text id="text3">, <path id="path7">'s filter`, or "".
std::string FindDrawingFaults(const pugi::xml_node& svg);

}    // namespace engine
