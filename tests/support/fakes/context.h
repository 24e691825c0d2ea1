#pragma once
#include <functional>
#include <string>

#include "engine/base/type_name.h"
#include "shell/contexts/IContext.h"
#include "shell/contexts/ITransitionManager.h"

namespace fakes {

// Has no controllers, and writes down which ones it is asked to open.
class Context : public Tessaro::IContext {
public:
    std::string opened;              // the types' names, a blank after each
    std::function<void()> closes;    // called in place of closing one

    std::optional<engine::Task<>> ShowMain() override { return {}; }
    void Dispose() override {}

private:
    using ControllerType = Tessaro::ControllerType;
    bool IsOpen(const ControllerType&) const override { return false; }
    void Open(const ControllerType& type) override { opened += engine::ShortTypeName(type.Key) + " "; }
    bool OpenOrClose(const ControllerType&) override { return false; }
    void ReplaceTopControllerWith(const ControllerType&) override {}
    void Close(const ControllerType&) override {
        if (closes) closes();
    }
};

struct Transitions : Tessaro::ITransitionManager {
    engine::Event<Tessaro::ContextInitializerType> SwitchCalled;
    void Switch(Tessaro::ContextInitializerType type) override { SwitchCalled.Raise(type); }
};

}    // namespace fakes
