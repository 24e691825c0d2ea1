#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Core::Util::CollectionsUtil {

namespace detail {

void ThrowMissing(std::string_view key) {
    throw std::runtime_error("The given dictionary does not have an entry for " + std::string(key));
}

void ThrowAbsent(std::string_view key) {
    throw std::runtime_error("The value for " + std::string(key) + " in the dictionary was null.");
}

void ThrowOtherType(std::string_view key, const Value& value, const std::string& expected) {
    const std::string actual =
        std::visit([](const auto& content) { return engine::FullTypeName(typeid(content)); }, value.Get());
    throw std::runtime_error("The value for " + std::string(key) + " is not of type " + expected + ": " +
                             TextOf(value) + ", actual type: " + actual);
}

}    // namespace detail

std::shared_ptr<ValueMap> GetDictionary(const ValueMap& dict, Key key, std::shared_ptr<ValueMap> defaultValue) {
    return GetOrDefault<std::shared_ptr<ValueMap>>(dict, key, std::move(defaultValue));
}

std::shared_ptr<ValueMap> GetDictionaryOrDefault(const ValueMap& dict, Key key) {
    const auto found = GetDictionary(dict, key);
    return found ? found : std::make_shared<ValueMap>();
}

std::shared_ptr<ValueMap> GetDictionaryOrThrow(const ValueMap& dict, Key key) {
    return GetObjectOrThrow<std::shared_ptr<ValueMap>>(dict, key);
}

std::shared_ptr<ValueList> GetList(const ValueMap& dict, Key key, std::shared_ptr<ValueList> defaultValue) {
    return GetOrDefault<std::shared_ptr<ValueList>>(dict, key, std::move(defaultValue));
}

static Value Clone(const Value& value) {
    if (const auto map = value.Map()) return CloneDictionary(*map);
    if (const auto list = value.List()) return CloneList(*list);
    return value;
}

ValueMap CloneDictionary(const ValueMap& dict) {
    ValueMap clone;
    for (const auto& [key, value] : dict) clone.Set(key, Clone(value));
    return clone;
}

ValueList CloneList(const ValueList& list) {
    ValueList clone;
    clone.reserve(list.size());
    for (const Value& value : list) clone.push_back(Clone(value));
    return clone;
}

}    // namespace Vantor::Core::Util::CollectionsUtil
