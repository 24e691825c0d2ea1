#pragma once
#include <nlohmann/json_fwd.hpp>

namespace standin {

// The stand-ins read and write JSON without any of the client's code. To use a value, include <nlohmann/json.hpp>.
using Json = nlohmann::ordered_json;

}    // namespace standin
