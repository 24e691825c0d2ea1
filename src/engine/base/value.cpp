/*
 * Implements the run-time value's less simple parts and the map that keeps text keys in insertion
 * order. The entries stand in a vector; beyond 12 of them a hash table of their places speeds up
 * the search. Set, Remove and Clear keep that table in step with the vector, and Find depends on
 * it.
 */
#include "engine/base/value.h"

#include <algorithm>
#include <bit>

#include "engine/base/errors.h"

namespace engine {

Value::Value(ValueMap map) : _storage(std::make_shared<ValueMap>(std::move(map))) {}

// A null error gives an empty value.
Value Value::Object(std::exception_ptr error) {
    const auto text = [](const std::any& held) { return ToText(Describe(std::any_cast<std::exception_ptr>(held))); };
    return error ? Value(OtherObject{std::move(error), text}) : Value();
}

bool operator==(const Value& a, const Value& b) {
    // The kinds are compared first, so that std::get below can't throw.
    return a._storage.index() == b._storage.index() && std::visit(
                                                           [&b]<class T>(const T& value) {
                                                               if constexpr (std::same_as<T, OtherObject>) return false;
                                                               else return value == std::get<T>(b._storage);
                                                           },
                                                           a._storage);
}

namespace {

constexpr std::size_t LargestUnindexed = 12;

// Where the search for a key begins, in an index whose size is a power of two.
std::size_t Slot(std::string_view key, const std::vector<std::uint32_t>& index) {
    return std::hash<std::string_view>()(key) & (index.size() - 1);
}

// Expects a key not yet in the table, and a free slot. 0 marks a free slot, hence place + 1.
void AddPlace(std::vector<std::uint32_t>& index, std::string_view key, std::size_t place) {
    std::size_t slot = Slot(key, index);
    while (index[slot] != 0) slot = (slot + 1) & (index.size() - 1);
    index[slot] = static_cast<std::uint32_t>(place + 1);
}

}    // namespace

const Value* ValueMap::Find(std::string_view key) const {
    if (_index.empty()) {
        const auto entry = std::ranges::find(_entries, key, &Entry::first);
        return entry == _entries.end() ? nullptr : &entry->second;
    }
    // Ends at a free slot, which exists because the table is at most half full.
    for (std::size_t slot = Slot(key, _index); _index[slot] != 0; slot = (slot + 1) & (_index.size() - 1)) {
        const Entry& entry = _entries[_index[slot] - 1];
        if (entry.first == key) return &entry.second;
    }
    return nullptr;
}

void ValueMap::Set(std::string key, Value value) {
    if (Value* known = Find(key)) {
        *known = std::move(value);
        return;
    }
    _entries.emplace_back(std::move(key), std::move(value));
    if (_entries.size() <= LargestUnindexed) return;
    // The 13th entry makes a table of 64 slots, which serves up to 32 entries; the 33rd makes one
    // of 256.
    if (2 * _entries.size() > _index.size()) Index();
    else AddPlace(_index, _entries.back().first, _entries.size() - 1);
}

Value& ValueMap::operator[](std::string_view key) {
    if (!Has(key)) Set(std::string(key), Value());
    // Searched again because Set may have moved the entries.
    return *Find(key);
}

bool ValueMap::Remove(std::string_view key) {
    const auto entry = std::ranges::find(_entries, key, &Entry::first);
    if (entry == _entries.end()) return false;
    _entries.erase(entry);
    // Later entries moved down by one, so their stored places are wrong.
    Index();
    return true;
}

void ValueMap::Clear() {
    _entries.clear();
    _index.clear();
}

void ValueMap::Index() {
    _index.clear();
    if (_entries.size() <= LargestUnindexed) return;
    _index.resize(std::bit_ceil(4 * _entries.size()));
    for (std::size_t place = 0; place < _entries.size(); ++place) AddPlace(_index, _entries[place].first, place);
}

}    // namespace engine
