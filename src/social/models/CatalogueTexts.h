#pragma once
#include <string>

#include "social/models/Achievement.h"
#include "social/models/Gift.h"

namespace Tessaro {

// The catalogues are written in Turkish. In other languages their words come from the texts, by id, if there are any.
std::string TitleOf(const Gift& gift);
std::string TitleOf(const Achievement& achievement);
std::string DescriptionOf(const Achievement& achievement);    // with its limit and reward filled in

}    // namespace Tessaro
