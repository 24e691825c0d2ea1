#pragma once
#include <memory>
#include <string>

#include "shell/contexts/IContext.h"
#include "shell/screens/BasicPopupModel.h"

namespace Tessaro {

class StoreData;

// Offers the store, which is told the reason. Its right button leaves it open.
std::shared_ptr<BasicPopupModel> NotEnoughChipsPopup(ContextLink context, std::shared_ptr<StoreData> storeData,
                                                     std::string reason);

}    // namespace Tessaro
