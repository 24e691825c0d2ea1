#pragma once
#include <functional>
#include <typeindex>

#include "engine/async/task.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

// A screen or popup, as its context sees it.
struct IController : IDisposable {
    virtual engine::Task<> Show(std::function<void()> callback) = 0;
    virtual void Hide() = 0;
    virtual void Focus() = 0;      // it became the top one of its context
    virtual void UnFocus() = 0;    // another one covers it
    virtual bool TriggersTransitionAnimation() const = 0;
    virtual bool TriggerLoadingAnimation() const = 0;
    virtual bool ViewLoading() const = 0;
    virtual bool IsPreconditionsSatisfied() const = 0;
};

struct IBackButtonClickable {
    virtual ~IBackButtonClickable() = default;
    virtual void OnAndroidBack() = 0;
};

// The type a controller is registered under, and how to tell whether a controller is of it.
struct ControllerType {
    std::type_index Key;
    bool (*Matches)(const IController&);

    template <class T> static ControllerType Of() {
        return {typeid(T),
                [](const IController& controller) { return dynamic_cast<const T*>(&controller) != nullptr; }};
    }
};

}    // namespace Tessaro
