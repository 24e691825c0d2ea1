#pragma once
#include <string>

#include "engine/base/event.h"

namespace engine {

// Shows an address in the system's browser, mail program or store, never through a shell. Only https, http, mailto and
// the store's scheme; false for any other. Without a window it only raises addressOpened. Main thread only.
bool OpenAddress(const std::string& address);

// A desktop's share sheet: a new mail with the text and the link.
void Share(const std::string& text, const std::string& link);

inline std::string storeScheme = "market";
inline Event<const std::string&> addressOpened;

}    // namespace engine
