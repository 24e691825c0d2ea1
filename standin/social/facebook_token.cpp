#include "standin/social/facebook_token.h"

#include "engine/base/bytes.h"
#include "engine/base/web_text.h"

namespace standin {

std::string FacebookToken(const std::string& name) {
    constexpr const char* PracticeKey = "practice facebook";    // only stand-ins accept it
    return engine::FormEncode(name) + "." + engine::HmacSha256(PracticeKey, name);
}

std::string NameIn(const std::string& facebookToken) {
    const std::string name = engine::PercentDecode(facebookToken.substr(0, facebookToken.rfind('.')));
    return facebookToken == FacebookToken(name) ? name : "";
}

}    // namespace standin
