#include "payments/models/Reading.h"

#include "core_runtime/json/Json.h"
#include "core_runtime/util/CollectionsUtil.h"

namespace Vantor::Payments::IAP::Impl {

namespace Collections = Core::Util::CollectionsUtil;

std::optional<std::string> Read::OptionalText(const Map& map, std::string_view key) {
    return Collections::GetString(map, key, std::nullopt);
}

std::string Read::Text(const Map& map, std::string_view key, std::string_view otherwise) {
    return Collections::GetString(map, key, otherwise);
}

bool Read::Flag(const Map& map, std::string_view key) { return Collections::GetBool(map, key, false); }

int Read::Int(const Map& map, std::string_view key, int otherwise) { return Collections::GetInt(map, key, otherwise); }

std::int64_t Read::Long(const Map& map, std::string_view key, std::int64_t otherwise) {
    return Collections::GetLong(map, key, otherwise);
}

engine::Decimal Read::Amount(const Map& map, std::string_view key) { return Collections::GetDecimal(map, key, 0); }

engine::Decimal Read::AmountText(const Map& map, std::string_view key) {
    engine::Decimal amount;
    return engine::Decimal::TryParse(Text(map, key), amount) ? amount : 0;
}

std::shared_ptr<Read::Map> Read::Object(const Map& map, std::string_view key) {
    return Collections::GetDictionary(map, key);
}

Read::Map Read::ObjectOrEmpty(const Map& map, std::string_view key) {
    return *Collections::GetDictionaryOrDefault(map, key);
}

std::optional<std::vector<Read::Map>> Read::Objects(const Map& map, std::string_view key) {
    const auto list = Collections::GetList(map, key);
    if (!list) return {};
    std::vector<Map> objects;
    for (const engine::Value& element : *list)
        if (const auto object = element.Map()) objects.push_back(*object);
    return objects;
}

std::vector<Read::Map> Read::ObjectsOrEmpty(const Map& map, std::string_view key) {
    return Objects(map, key).value_or(std::vector<Map>());
}

std::optional<std::vector<std::string>> Read::Texts(const Map& map, std::string_view key) {
    const auto list = Collections::GetList(map, key);
    if (!list) return {};
    return Collections::ListObjectToListT<std::string>(*list, /*throwOnError=*/false);
}

std::map<std::string, std::int64_t> Read::Longs(const Map& map, std::string_view key) {
    std::map<std::string, std::int64_t> numbers;
    Collections::SafeForEach<std::int64_t>(
        ObjectOrEmpty(map, key), [&](const std::string& name, std::int64_t number) { numbers[name] = number; });
    return numbers;
}

std::shared_ptr<Read::Map> Read::Parse(std::string_view json) { return Core::JsonUtil::Json::Deserialize(json).Map(); }

std::string ToJson(const engine::Value& value) { return Core::JsonUtil::Json::Serialize(value); }

engine::ValueMap ToMap(const std::map<std::string, std::int64_t>& numbers) {
    engine::ValueMap map;
    for (const auto& [name, number] : numbers) map.Set(name, number);
    return map;
}

}    // namespace Vantor::Payments::IAP::Impl
