/*
 * Works out how long a grant must still wait, and swaps the active grant before telling the
 * listeners.
 */
#include "ads/game/AdmobModel.h"

#include <algorithm>
#include <utility>

namespace Tessaro {

std::int64_t AdmobModel::CooldownLeft() const {
    // Whole seconds: 12.7 passed of 30 count as 12, leaving 18.
    const auto passed = static_cast<std::int64_t>(engine::clock.RealTime() - ReceivedAt);
    return std::max<std::int64_t>(0, CooldownTime - passed);
}

void AdmobModelList::AddAdmobModel(std::shared_ptr<const AdmobModel> model) {
    const bool isNew = model != nullptr;
    if (isNew) _activeModel = std::move(model);
    OnListUpdated.Raise(isNew);
}

void AdmobModelList::RemoveAdmobModel() {
    Clear();
    OnListUpdated.Raise(true);
}

void AdmobModelList::Clear() {
    _activeModel.reset();
    // Counted even if no model was active.
    ++_removalCount;
}

}    // namespace Tessaro
