#include "ads/game/AdmobModel.h"

#include <utility>

namespace Tessaro {

void AdmobModelList::AddAdmobModel(std::shared_ptr<const AdmobModel> model) {
    const bool isNew = model != nullptr;
    if (isNew) _activeModel = std::move(model);
    OnListUpdated.Raise(isNew);
}

void AdmobModelList::RemoveAdmobModel() {
    _activeModel.reset();
    OnListUpdated.Raise(true);
}

}    // namespace Tessaro
