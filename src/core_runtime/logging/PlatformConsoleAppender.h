#pragma once
#include "core_runtime/logging/AppenderBase.h"
#include "core_runtime/logging/SorvelDispatcherScript.h"
#include "engine/base/ref.h"

namespace Vantor::Core::Sorvel {

// The appender "console". It writes nothing, as the kit is silent in this client.
class PlatformConsoleAppender final : public AppenderBase {
public:
    engine::Ref<SorvelDispatcherScript> Script;    // none in this client

    using AppenderBase::WriteMessage;
    void WriteMessage(LogLevel, const std::string&, const std::string&, const std::exception_ptr&,
                      const std::optional<std::string>&, engine::DateTime) override {}
    void ProcessLoggedMessages() override {
        if (Script) Script->ProcessLoggedMessages();
    }
};

}    // namespace Vantor::Core::Sorvel
