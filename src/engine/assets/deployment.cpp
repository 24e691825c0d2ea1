#include "engine/assets/deployment.h"

#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/assets/assets.h"
#include "engine/json/json.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

struct Deployment {
    Deployment() {
        const std::string text = FindTextResource("deployment").value_or("{}");
        for (auto& [name, value] : ReadJson<JsonMap<std::string>>(text)) values[name] = std::move(value);
    }
    std::mutex mutex;
    std::map<std::string, std::string, std::less<>> values;
};

Deployment& TheDeployment() {
    static Deployment deployment;
    return deployment;
}

}    // namespace

std::string DeploymentValue(std::string_view name) {
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    const auto found = deployment.values.find(name);
    if (found == deployment.values.end()) throw std::out_of_range("deployment.json has no " + std::string(name));
    return found->second;
}

void SetDeploymentValue(std::string_view name, std::string value) {
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    deployment.values.insert_or_assign(std::string(name), std::move(value));
}

void OverrideDeployment(const std::string& file) {
    const auto members = ReadJson<JsonMap<std::string>>(files::ReadText(file));
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    for (const auto& [name, value] : members)
        if (!deployment.values.contains(name)) throw std::out_of_range("unknown member " + name);
    for (const auto& [name, value] : members) deployment.values[name] = value;
}

}    // namespace engine
