#pragma once
#include <string>
#include <utility>
#include <vector>

namespace Tessaro {

// An address with a query. Of two values for one key the first stays.
class WebUrlBuilder {
public:
    using Parameters = std::vector<std::pair<std::string, std::string>>;

    WebUrlBuilder(const std::string& baseUrl, const std::string& endPoint) : _url(baseUrl + "/" + endPoint) {}

    WebUrlBuilder& AddParameter(const std::string& key, const std::string& value);
    WebUrlBuilder& AddParameters(const Parameters& parameters);
    std::string Build() const;    // ends in "?" without parameters

private:
    std::string _url;
    Parameters _parameters;
};

}    // namespace Tessaro
