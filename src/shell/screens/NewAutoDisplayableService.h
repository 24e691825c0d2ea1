#pragma once
#include "shell/screens/AutoDisplayService.h"

namespace Tessaro {

// To choose in its place: who asks again while waiting gets the same answer, and a change of environment brings no
// pause.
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
