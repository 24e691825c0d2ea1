#pragma once
#include <string>

namespace pugi {
class xml_node;
}

namespace engine {

// What our SVGs may not hold, as it is left out or drawn otherwise than people see it in a drawing program. For a
// message: `width="48mm", <text id="text3">`; "" when there is nothing. What is hidden doesn't count.
std::string FindDrawingFaults(const pugi::xml_node& svg);

}    // namespace engine
