#pragma once
#include <optional>

#include "shell/screens/IController.h"

namespace Tessaro {

// The environment that runs: controllers open and close one another through it, by the type they are registered under.
class IContext : public IDisposable {
public:
    // Ends when the main screen is shown; none when there is nothing to wait for.
    virtual std::optional<engine::Task<>> ShowMain() = 0;

    template <class T> bool IsOpen() const { return IsOpen(ControllerType::Of<T>()); }
    template <class T> void Open() { Open(ControllerType::Of<T>()); }
    template <class T> bool OpenOrClose() { return OpenOrClose(ControllerType::Of<T>()); }
    template <class T> void ReplaceTopControllerWith() { ReplaceTopControllerWith(ControllerType::Of<T>()); }
    template <class T> void Close() { Close(ControllerType::Of<T>()); }

protected:
    virtual bool IsOpen(const ControllerType& type) const = 0;
    virtual void Open(const ControllerType& type) = 0;
    virtual bool OpenOrClose(const ControllerType& type) = 0;
    virtual void ReplaceTopControllerWith(const ControllerType& type) = 0;
    virtual void Close(const ControllerType& type) = 0;
};

}    // namespace Tessaro
