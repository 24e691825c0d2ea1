/*
 * Gives the view a finished message and a raw amount in one call, and reports the claim button
 * through the listener.
 */
#pragma once
#include <cstdint>
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct IWelcomeToNewVersionListener {
    virtual ~IWelcomeToNewVersionListener() = default;
    virtual void OnClaimButtonPressed() = 0;
};

struct IWelcomeToNewVersionView : IListenedView<IWelcomeToNewVersionListener> {
    virtual void Fill(const std::string& message, std::int64_t amount) = 0;
};

}    // namespace Tessaro
