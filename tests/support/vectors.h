#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/base/value.h"

namespace tests {

std::filesystem::path VectorFolder();    // tests/vectors, or the one that the environment variable VECTORS names

// The cases in a file there: all of them, or those of one operation. Our own files must have some; a file that the
// other folder lacks has none.
std::vector<nlohmann::json> Vectors(const std::string& file, const std::string& operation = {});

// {"int": "5"}, {"double": "2.5"}, {"object": [["key", 1], ...]} and so on, as the files write them.
engine::Value VectorValue(const nlohmann::json& value);

}    // namespace tests
