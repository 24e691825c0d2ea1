#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Core::Util {

// The parameters of a query: names in their order, each with its values. A piece without "=" is a value without a name.
class HttpQSCollection {
public:
    using Name = std::optional<std::string>;
    using Entry = std::pair<Name, std::vector<std::string>>;

    void Add(Name name, std::string value);
    std::optional<std::string> Get(std::optional<std::string_view> name) const;    // several values joined by ","
    std::string ToString() const;                                                  // as a query, its values encoded

    std::size_t Size() const { return _entries.size(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    std::vector<Entry> _entries;
    std::map<Name, std::size_t> _places;    // for quick look-ups: a query from outside may have very many names
};

}    // namespace Vantor::Core::Util
