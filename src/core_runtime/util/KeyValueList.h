#pragma once
#include <utility>
#include <vector>

namespace Vantor::Core::Util {

// Pairs in the order they were added; a key may come twice.
template <class K, class V> class KeyValueList : public std::vector<std::pair<K, V>> {
public:
    using std::vector<std::pair<K, V>>::vector;
    void Add(K key, V value) { this->emplace_back(std::move(key), std::move(value)); }
};

}    // namespace Vantor::Core::Util
