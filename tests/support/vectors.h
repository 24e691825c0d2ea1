#pragma once
#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace tests {

// The cases of one operation in a file of tests/vectors.
inline std::vector<nlohmann::json> Vectors(const std::string& file, const std::string& operation) {
    std::ifstream stream("tests/vectors/" + file);
    std::vector<nlohmann::json> cases;
    for (const auto& vector : nlohmann::json::parse(stream))
        if (vector["op"] == operation) cases.push_back(vector);
    EXPECT_FALSE(cases.empty()) << operation;
    return cases;
}

}  // namespace tests
