#pragma once
#include "shell/screens/AutoDisplayService.h"

namespace Tessaro {

// A variant that can be registered instead: a popup that asks again while it waits gets the same answer, and after a
// change of environment there is no pause.
class NewAutoDisplayableService : public AutoDisplayService {
public:
    using AutoDisplayService::AutoDisplayService;
    engine::Task<bool> RequestDisplay(const std::shared_ptr<IAutoDisplayable>& displayable) override;
    void Clear() override;

protected:
    void LogWithdrawal(int priority) const override;
    void LogRefusal(int priority) const override;
};

}    // namespace Tessaro
