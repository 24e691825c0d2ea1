#pragma once
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/async/task.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "engine/scene/routine.h"

namespace engine {

class Fields;
class Node;

// Names a running routine; harmless when that has ended.
struct RoutineId {
    std::uint64_t number = 0;
};

// One piece of behaviour on a node. The hooks run on the main thread; what they throw is reported to the console.
class Component : public TaskOwner, public std::enable_shared_from_this<Component> {
public:
    virtual ~Component() = default;

    // As `new`, and remembers how to make another one for a copy of its node.
    template <class T, class... Arguments> static T* New(Arguments&&... arguments) {
        T* made = new T(std::forward<Arguments>(arguments)...);
        if constexpr (std::is_default_constructible_v<T>)
            static_cast<Component*>(made)->_makeAnother = []() -> Component* { return New<T>(); };
        return made;
    }

    // Once, when the node is active in the scene for the first time; all fields are set.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}     // inside the call that makes it active: by its own flag, or with its node
    virtual void OnDisabled() {}    // inside the call that makes it inactive
    virtual void OnStart() {}       // once, before the first update
    // Every frame while active, with the scaled seconds since the last one. What isn't overridden costs nothing.
    virtual void OnUpdate(float seconds);
    virtual void OnLateUpdate(float seconds);
    virtual void OnDispatch();       // early in the frame, after what other threads posted
    virtual void OnDestroyed() {}    // once, if OnCreated ran
    virtual void OnFocus(bool) {}
    virtual void OnPause(bool) {}
    virtual void OnQuit() {}
    virtual void OnParentChanged() {}
    virtual void OnSizeChanged() {}    // of the node's rectangle

    // Names the fields and operations that a view file may set.
    virtual void Describe(Fields&) {}

    Node& GetNode() const { return *_node; }    // good until destroyed
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActive() const;    // enabled, and its node active in the scene

    // The routine runs to its first wait inside this call; on a hidden node it never starts. Hiding or destroying the
    // node ends it, disabling the component doesn't. An exception ends this routine only.
    RoutineId StartRoutine(Routine routine);
    void StopRoutine(RoutineId id);
    void StopRoutines();    // also from inside one of them

    void Destroy();    // at the end of the frame; from now on it is left out of layout, drawing and hits
    void DestroyNow();
    bool IsDestroyed() const { return _destroyed; }

private:
    friend class Node;
    friend class Scenes;

    void Settle();    // runs the hooks that bring it in line with its own flag and its node's
    void End();       // runs the last hooks, and ends its routines and tasks
    template <class... Args> void CallHook(void (Component::*hook)(Args...), std::type_identity_t<Args>... args) {
        try {
            (this->*hook)(args...);
        } catch (...) { ReportException(); }
    }

    Node* _node = nullptr;
    Component* (*_makeAnother)() = nullptr;
    bool _enabled = true;
    bool _created = false;    // OnCreated ran
    bool _awake = false;      // OnEnabled ran, OnDisabled didn't yet
    bool _started = false;
    bool _destroyed = false;
    bool _gone = false;    // End was called
    // Cleared by the hooks that aren't overridden, so that they aren't called again.
    bool _updates = true, _updatesLate = true, _dispatches = true;
};

}    // namespace engine
