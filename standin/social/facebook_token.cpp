/*
 * Builds a token from a fixed mark and an encoded name; for reading, a text without that mark in
 * front gives an empty name.
 */
#include "standin/social/facebook_token.h"

#include "engine/base/web_text.h"

namespace standin {

constexpr std::string_view PracticeMark = "practice-";

std::string FacebookToken(const std::string& name) { return std::string(PracticeMark) + engine::FormEncode(name); }

std::string NameIn(const std::string& facebookToken) {
    return facebookToken.starts_with(PracticeMark) ? engine::PercentDecode(facebookToken.substr(PracticeMark.size()))
                                                   : "";
}

}    // namespace standin
