/*
 * Keeps the deployment's named values in two maps: the built-in ones, which stay as they were
 * read, and the current ones, which start as a copy. Overrides are checked against the built-in
 * map and written to the current one, so a second override is measured by the same standard as the
 * first. The mutex guards the current values, and callers get copies.
 */
#include "engine/assets/deployment.h"

#include <map>
#include <mutex>
#include <stdexcept>

#include "engine/assets/assets.h"
#include "engine/json/json.h"
#include "engine/net/reachability.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

struct Deployment {
    using Values = std::map<std::string, std::string, std::less<>>;

    static Values ReadBuiltIn() {
        Values values;
        // Without the file the map is just empty, and lookups then fail by name.
        const std::string text = FindTextResource("deployment").value_or("{}");
        try {
            for (auto& [name, value] : ReadJson<JsonMap<std::string>>(text)) values[name] = std::move(value);
        } catch (const std::exception& error) {
            throw std::runtime_error(std::string("deployment.json: ") + error.what());
        }
        return values;
    }
    const Values builtIn = ReadBuiltIn();
    std::mutex mutex;
    // Must be declared after builtIn, as members are initialised in that order and this copies it.
    Values values = builtIn;
};

Deployment& TheDeployment() {
    static Deployment deployment;
    return deployment;
}

bool IsAddress(std::string_view value) { return value.starts_with("https://") || value.starts_with("http://"); }

// Callers append paths to addresses, and put https:// before hosts: both ends must be as in the built-in value. What
// goes to another machine names players, or leads them to their next package: nobody on the way may read or change it.
void CheckFitsIn(const std::string& name, std::string_view known, const std::string& value) {
    // An empty value passes for any member, whatever the built-in one looks like.
    if (value.empty()) return;
    const bool isProtected = value.starts_with("https://") || IsLoopbackUrl(value);
    if (IsAddress(known) ? !isProtected : IsAddress(value))
        throw std::invalid_argument(name + (IsAddress(known) ? " must" : " can't") + " begin with https://");
    // Looks for the first slash after the host. If it is the last character, the value must end in
    // one too; if there is none, the value must not. A built-in address with a longer path leaves
    // the value's end free.
    const auto end = known.find('/', known.find("//") + 2);    // where the host ends
    const bool endsInSlash = end == known.size() - 1;
    if (IsAddress(known) && (endsInSlash || end == known.npos) && endsInSlash != value.ends_with('/'))
        throw std::invalid_argument(name + (endsInSlash ? " must" : " can't") + " end with a /");
}

}    // namespace

std::string DeploymentValue(std::string_view name) {
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    const auto found = deployment.values.find(name);
    if (found == deployment.values.end()) throw std::out_of_range("deployment.json has no " + std::string(name));
    return found->second;
}

// Unlike an override, this checks nothing and can add a name that has no built-in value.
void SetDeploymentValue(std::string_view name, std::string value) {
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    deployment.values.insert_or_assign(std::string(name), std::move(value));
}

void OverrideDeployment(const std::string& file) {
    const auto members = ReadJson<JsonMap<std::string>>(files::ReadText(file));
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    // All members are checked before the second loop stores the first, so a throw here leaves
    // every value as it was.
    for (const auto& [name, value] : members) {
        const auto known = deployment.builtIn.find(name);
        if (known == deployment.builtIn.end()) throw std::out_of_range("unknown member " + name);
        CheckFitsIn(name, known->second, value);
    }
    for (const auto& [name, value] : members) deployment.values[name] = value;
}

std::vector<std::string> SaveDeployment(const std::string& file) {
    Deployment& deployment = TheDeployment();
    std::lock_guard lock(deployment.mutex);
    JsonMap<std::string> members;
    std::vector<std::string> unchanged;
    for (const auto& [name, value] : deployment.values) {
        members.emplace_back(name, value);
        // A name added by SetDeploymentValue has no built-in value to equal, so it is written to
        // the file but not returned.
        if (const auto known = deployment.builtIn.find(name);
            known != deployment.builtIn.end() && known->second == value)
            unchanged.push_back(name);
    }
    files::Replace(file, WriteJson(members));
    return unchanged;
}

}    // namespace engine
