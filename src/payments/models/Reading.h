#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace Vantor::Payments::IAP::Impl {

// Lenient reads of parsed JSON: what is missing or unfit gives the default.
namespace Read {

using Map = engine::ValueMap;

std::optional<std::string> OptionalText(const Map& map, std::string_view key);
std::string Text(const Map& map, std::string_view key, std::string_view otherwise = {});
bool Flag(const Map& map, std::string_view key);
int Int(const Map& map, std::string_view key, int otherwise = 0);
std::int64_t Long(const Map& map, std::string_view key, std::int64_t otherwise = 0);
engine::Decimal Amount(const Map& map, std::string_view key);
engine::Decimal AmountText(const Map& map, std::string_view key);    // "1,000.50", without an exponent

std::shared_ptr<Map> Object(const Map& map, std::string_view key);    // null when the value is no object
Map ObjectOrEmpty(const Map& map, std::string_view key);
std::optional<std::vector<Map>> Objects(const Map& map, std::string_view key);    // of a list; skips what is no object
std::vector<Map> ObjectsOrEmpty(const Map& map, std::string_view key);
std::optional<std::vector<std::string>> Texts(const Map& map, std::string_view key);
std::map<std::string, std::int64_t> Longs(const Map& map, std::string_view key);    // by name, from an object

std::shared_ptr<Map> Parse(std::string_view json);    // null unless it is an object

}    // namespace Read

std::string ToJson(const engine::Value& value);

template <class Range> engine::ValueList ToList(const Range& range) { return {range.begin(), range.end()}; }
engine::ValueMap ToMap(const std::map<std::string, std::int64_t>& numbers);

}    // namespace Vantor::Payments::IAP::Impl
