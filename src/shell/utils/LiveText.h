#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/ui/text.h"

namespace Tessaro {

// For texts that code composes on screens that stay open under the settings. Shows what `compose` gives, and calls it
// again when the language changes, unless the text has been set to something else since. The text's node keeps the
// function, so let it capture values. A plain key needs none of this: Text::SetKey follows the language.
void SetLiveText(engine::Text& text, std::function<std::string()> compose);
void SetLiveChips(engine::Text& text, std::int64_t chips);    // as Util::ChipFormat has them

}    // namespace Tessaro
