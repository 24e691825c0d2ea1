#pragma once
#include "engine/base/ref.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

class GiftPlacement;

struct IGiftAnimationController : IDisposable {
    virtual void AddGiftPlacement(const engine::Ref<GiftPlacement>& placement) = 0;
};

}    // namespace Tessaro
