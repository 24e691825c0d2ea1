#pragma once
#include <memory>

#include "shell/screens/BasicPopupModel.h"
#include "shell/screens/ILoadingController.h"

namespace fakes {

struct Loading : Tessaro::ILoadingController {
    bool isShown = false;

    bool IsActive() const override { return isShown; }
    void Show() override { isShown = true; }
    void Hide() override { isShown = false; }
    void ShowWithTimeout(int, std::function<void()>) override { isShown = true; }
};

struct Popups : Tessaro::IBasicPopupManager {
    std::shared_ptr<Tessaro::BasicPopupModel> last;

    void CreateBasicPopup(const std::shared_ptr<Tessaro::BasicPopupModel>& model, bool) override { last = model; }
    bool IsScreenBlocked() const override { return false; }
    void Dispose() override {}
};

}    // namespace fakes
