#pragma once
#include <string>
#include <string_view>

namespace engine {

// What each deployment sets for itself: addresses, ids and keys, by name. They stand in
// assets/resources/deployment.json. Any thread.
std::string DeploymentValue(std::string_view name);    // throws std::out_of_range when there is no such value
void SetDeploymentValue(std::string_view name, std::string value);    // at the start, and in tests

}    // namespace engine
