#pragma once
#include <string>
#include <string_view>

namespace engine {

// What each deployment sets for itself: addresses, ids and keys, by name. They stand in
// assets/resources/deployment.json. Any thread.
std::string DeploymentValue(std::string_view name);    // throws std::out_of_range when there is no such value
void SetDeploymentValue(std::string_view name, std::string value);    // at the start, and in tests
// Takes the members of that JSON file in place of the built-in ones. Throws for a broken file or an unknown member, and
// has changed nothing then.
void OverrideDeployment(const std::string& file);

}    // namespace engine
