#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What each deployment sets for itself: addresses, ids and keys, by name. They stand in
// assets/resources/deployment.json. Any thread.
std::string DeploymentValue(std::string_view name);    // throws std::out_of_range when there is no such value
void SetDeploymentValue(std::string_view name, std::string value);    // at the start, and in tests
// Values from a JSON file like that one replace the built-in ones. Throws for a broken file, an unknown member, or an
// address that begins or ends unlike the built-in one; then nothing is changed. Only this machine's may have http://.
void OverrideDeployment(const std::string& file);
// Writes such a file with all current values. Returns the names of those that equal the built-in ones.
std::vector<std::string> SaveDeployment(const std::string& file);

}    // namespace engine
