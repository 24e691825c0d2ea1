#pragma once
#include <string>

namespace Tessaro {

// Web traffic as the log may show it: the log goes into crash reports and is uploaded with feedback.
struct WebLogMask {
    static constexpr const char* Mask = "***";

    // Without the values of secret members, at any depth. Of a text that is no JSON only its length.
    static std::string Json(const std::string& text);
    // Without secret parameters and the log collector's token.
    static std::string Address(const std::string& url);
    // Without the query: whoever knows the query of an upload address may write there.
    static std::string UploadAddress(const std::string& url);
};

}    // namespace Tessaro
