#include "tests/support/vectors.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/base/text.h"

namespace tests {

std::filesystem::path VectorFolder() {
    const char* other = std::getenv("VECTORS");
    return other ? other : "tests/vectors";
}

std::vector<nlohmann::json> Vectors(const std::string& file, const std::string& operation) {
    const char* other = std::getenv("VECTORS");
    const std::filesystem::path folder = VectorFolder();
    EXPECT_TRUE(std::filesystem::is_directory(folder)) << folder;
    std::vector<nlohmann::json> cases;
    if (!std::filesystem::exists(folder / file)) {
        EXPECT_TRUE(other) << file << " is missing";
        return cases;
    }
    std::ifstream stream(folder / file);
    for (auto& vector : nlohmann::json::parse(stream))
        if (operation.empty() || vector["op"] == operation) cases.push_back(std::move(vector));
    EXPECT_TRUE(other || !cases.empty()) << operation;
    return cases;
}

engine::Value VectorValue(const nlohmann::json& value) {
    if (value.is_boolean()) return value.get<bool>();
    if (value.is_string()) return value.get<std::string>();
    if (value.is_array()) {
        engine::ValueList elements;
        for (const auto& element : value) elements.push_back(VectorValue(element));
        return elements;
    }
    if (!value.is_object()) return {};
    const std::string& kind = value.begin().key();
    const nlohmann::json& content = value.begin().value();
    if (kind == "object") {
        engine::ValueMap members;
        for (const auto& member : content) members.Set(member[0], VectorValue(member[1]));
        return members;
    }
    const auto text = content.get<std::string>();
    if (kind == "int") return std::int64_t{std::stoll(text)};
    if (kind == "double") return std::strtod(text.c_str(), nullptr);
    if (kind == "single") return std::strtof(text.c_str(), nullptr);
    if (kind == "decimal") return engine::Decimal::Parse(text);
    if (kind == "char") return engine::ToUtf16(text).at(0);
    ADD_FAILURE() << "unknown kind " << kind;
    return {};
}

}    // namespace tests
