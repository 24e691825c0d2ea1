#pragma once
#include <cstdint>
#include <string>

#include "engine/base/ref.h"
#include "shell/screens/IView.h"

namespace Tessaro {

struct IWelcomeToNewVersionListener {
    virtual ~IWelcomeToNewVersionListener() = default;
    virtual void OnClaimButtonPressed() = 0;
};

struct IWelcomeToNewVersionView : virtual IView {
    virtual void SetListener(engine::Ref<IWelcomeToNewVersionListener> listener) = 0;
    virtual void Fill(const std::string& message, std::int64_t amount) = 0;
};

}    // namespace Tessaro
