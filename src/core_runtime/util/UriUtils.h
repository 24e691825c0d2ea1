#pragma once
#include <optional>
#include <string>

#include "core_runtime/util/KeyValueList.h"

// The pairs of an address's query, neither encoded nor decoded.
namespace Vantor::Core::Util::UriUtils {

using QueryInfoList = KeyValueList<std::string, std::string>;

std::optional<QueryInfoList> GetQueryInfoList(const std::string& uri);    // none for an address that isn't absolute
std::string AddQueryInfoList(const std::string& uri, const QueryInfoList& list);

}    // namespace Vantor::Core::Util::UriUtils
