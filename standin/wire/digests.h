#pragma once
#include <string>
#include <string_view>

namespace standin {

std::string Md5Hex(std::string_view text);    // lower case
std::string NewSecret();                      // 32 random hex digits, others at each call

}    // namespace standin
