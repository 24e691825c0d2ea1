#pragma once
#include <memory>
#include <optional>

#include "shell/screens/IController.h"

namespace Tessaro {

// The environment that runs: controllers open and close one another through it, by the type they are registered under.
class IContext : public IDisposable {
public:
    IContext() = default;
    IContext(const IContext&) = delete;

    // Ends when the main screen is shown; none if there is no wait.
    virtual std::optional<engine::Task<>> ShowMain() = 0;
    // For a controller that asks for its view only after it was opened: Show can't report that it failed, or that the
    // controller no longer wants it.
    virtual void OnViewFailed(const IController&) {}
    virtual bool IsInFront(const IController&) const { return true; }    // so that the player sees what it tells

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

private:
    friend class ContextLink;
    // Owns nothing. Unlike weak_from_this it works in the constructor, where a context makes its controllers.
    const std::shared_ptr<IContext> _self{this, [](IContext*) {}};
};

// A weak link to a context, written like a pointer: `Context->Open<IStoreController>()`. Once the context is gone, or
// without one, nothing is open and the calls do nothing.
class ContextLink {
public:
    ContextLink(IContext* context = nullptr) : _context(context ? context->_self : nullptr) {}

    IContext* Get() const { return _context.lock().get(); }    // null when it is gone
    operator IContext*() const { return Get(); }
    const ContextLink* operator->() const { return this; }

    template <class T> bool IsOpen() const { return Get() && Get()->IsOpen<T>(); }
    template <class T> bool OpenOrClose() const { return Get() && Get()->OpenOrClose<T>(); }
    template <class T> void Open() const {
        if (IContext* context = Get()) context->Open<T>();
    }
    template <class T> void ReplaceTopControllerWith() const {
        if (IContext* context = Get()) context->ReplaceTopControllerWith<T>();
    }
    template <class T> void Close() const {
        if (IContext* context = Get()) context->Close<T>();
    }

private:
    std::weak_ptr<IContext> _context;
};

}    // namespace Tessaro
