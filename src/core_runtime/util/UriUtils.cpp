/*
 * Splits an address's query into name and value pairs, and appends such pairs to an address. Both
 * work on the raw text, so the caller does any encoding.
 */
#include "core_runtime/util/UriUtils.h"

#include "engine/base/text.h"
#include "engine/base/web_text.h"

namespace Vantor::Core::Util::UriUtils {

std::optional<QueryInfoList> GetQueryInfoList(const std::string& uri) {
    const auto address = engine::Uri::Parse(uri);
    if (!address || !address->isAbsolute) return {};
    std::string query = address->query;
    // For a query of question marks alone the search finds nothing, and the whole text is erased;
    // the next line then erases from npos + 1, which is 0.
    query.erase(0, query.find_first_not_of('?'));
    query.erase(query.find_last_not_of('?') + 1);
    QueryInfoList list;
    for (const std::string& piece : engine::Split(engine::Replace(query, ";", "&"), "&", /*skipEmpty=*/true)) {
        // Only the first equals sign divides: "a=b=c" gives "a" and "b=c". Without one, the whole
        // piece is the name.
        const std::size_t mark = std::min(piece.find('='), piece.size());
        std::string name = piece.substr(0, mark), value = piece.substr(std::min(mark + 1, piece.size()));
        // "=x" is read as the name "x" without a value; a lone "=" is dropped.
        if (name.empty()) std::swap(name, value);
        if (!name.empty()) list.Add(std::move(name), std::move(value));
    }
    return list;
}

std::string AddQueryInfoList(const std::string& uri, const QueryInfoList& list) {
    // Pairs must go before the fragment: "p?x=1#top" with y=2 becomes "p?x=1&y=2#top".
    const std::size_t end = std::min(uri.find('#'), uri.size());
    std::string address = uri.substr(0, end);
    char mark = address.find('?') == std::string::npos ? '?' : '&';
    for (const auto& [name, value] : list) {
        address += mark + name + '=' + value;
        mark = '&';
    }
    return address + uri.substr(end);
}

}    // namespace Vantor::Core::Util::UriUtils
