#pragma once
#include "shell/screens/BaseController.h"

namespace Tessaro {

// Base of popups: hiding one ends its view, and the next show loads another. One that is an IAutoDisplayable can wait
// for its turn to open by itself: its LoadView returns RequestAutoDisplay(), its OnRequestDisplaySucceed asks for the
// view.
class DisposableBaseController : public BaseController {
public:
    using BaseController::BaseController;
    void Hide() override;

protected:
    engine::Task<bool> RequestAutoDisplay();    // true when its turn came
    virtual void OnRequestDisplaySucceed() {}
    virtual void OnRequestDisplayFailed();

private:
    engine::Task<> WaitForTurn(engine::Task<bool> request);
};

}    // namespace Tessaro
