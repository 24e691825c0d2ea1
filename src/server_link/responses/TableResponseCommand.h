#pragma once
#include "server_link/responses/AbstractResponseCommand.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

// Base of whatever brings the model of the table in line.
template <class T>
class TableResponseCommand : public AbstractResponseCommand<T> {
public:
    explicit TableResponseCommand(IServiceLocator& locator) : _activeGameModel(locator.Get<ActiveGameModel>()) {}

protected:
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
};

}  // namespace Tessaro
