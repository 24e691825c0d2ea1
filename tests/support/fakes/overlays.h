#pragma once
#include <memory>

#include "shell/screens/BasicPopupModel.h"
#include "shell/screens/ILoadingController.h"

namespace fakes {

struct Loading : Tessaro::ILoadingController, std::enable_shared_from_this<Loading> {
    bool isShown = false;
    int holds = 0;

    bool IsActive() const override { return isShown; }
    Tessaro::LoadingHold Hold() override {
        isShown = ++holds > 0;
        return {this, [self = shared_from_this()](void*) { self->isShown = --self->holds > 0; }};
    }
    void Show() override { isShown = true; }
    void Hide() override { isShown = false; }
    void ShowWithTimeout(int, std::function<void()>) override { isShown = true; }
    void Clear() override { isShown = false; }
};

struct Popups : Tessaro::IBasicPopupManager {
    std::shared_ptr<Tessaro::BasicPopupModel> last;

    void CreateBasicPopup(const std::shared_ptr<Tessaro::BasicPopupModel>& model, bool) override { last = model; }
    void EndBasicPopup(const std::string&) override {}
    void Dispose() override {}
};

}    // namespace fakes
