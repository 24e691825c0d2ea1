#include "core_runtime/util/ReflectionHelper.h"

#include <map>
#include <mutex>

namespace Vantor::Core::Util::ReflectionHelper {

static std::mutex mutex;

static auto& Types() {    // packages may add theirs before main
    static std::map<std::string, std::map<std::string, std::any>> types;
    return types;
}

std::vector<std::string> TypeNames() {
    std::lock_guard lock(mutex);
    std::vector<std::string> names;
    for (const auto& [name, members] : Types()) names.push_back(name);
    return names;
}

bool TryResolveType(const std::string& typeName) {
    std::lock_guard lock(mutex);
    return Types().contains(typeName);
}

void AddMember(const std::string& typeName, const std::string& name, std::any member) {
    std::lock_guard lock(mutex);
    Types()[typeName][name] = std::move(member);
}

std::any FindMember(const std::string& typeName, const std::string& name) {
    std::lock_guard lock(mutex);
    const auto type = Types().find(typeName);
    if (type == Types().end()) return {};
    const auto member = type->second.find(name);
    return member == type->second.end() ? std::any() : member->second;
}

}    // namespace Vantor::Core::Util::ReflectionHelper
