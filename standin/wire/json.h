#pragma once
#include <nlohmann/json_fwd.hpp>

namespace standin {

// The stand-ins read and write JSON without any of the client's code. Who looks inside includes <nlohmann/json.hpp>.
using Json = nlohmann::ordered_json;

}    // namespace standin
