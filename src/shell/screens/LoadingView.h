#pragma once
#include "engine/scene/node.h"
#include "shell/screens/LoadingController.h"

namespace Tessaro {

// Stays for good, above all else of its layer.
class LoadingView : public engine::Component, public ILoadingView {
public:
    void Show() override { GetNode().SetActive(true); }
    void Hide() override { GetNode().SetActive(false); }
    bool IsActive() const override { return GetNode().IsActive(); }
    void Dispose() override {}
    void OnUpdate(float) override { GetNode().MoveLast(); }
};

}    // namespace Tessaro
