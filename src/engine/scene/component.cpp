#include "engine/scene/component.h"

#include "engine/scene/scenes.h"

namespace engine {

void Component::OnUpdate(float) { _updates = false; }
void Component::OnLateUpdate(float) { _updatesLate = false; }
void Component::OnDispatch() { _dispatches = false; }

bool Component::IsActive() const { return _enabled && !_gone && _node && _node->_awake; }

void Component::SetEnabled(bool enabled) {
    if (enabled == _enabled) return;
    _enabled = enabled;
    Settle();
}

void Component::Settle() {
    // A hook may hide, show or destroy its own node: then the rest was done inside that call.
    if (!_created && !_gone && _node && _node->_awake) {
        _created = true;
        CallHook(&Component::OnCreated);
    }
    if (IsActive() == _awake) return;
    _awake = !_awake;
    ++scenes._version;
    CallHook(_awake ? &Component::OnEnabled : &Component::OnDisabled);
}

RoutineId Component::StartRoutine(Routine routine) {
    if (_gone || !_node || !_node->_awake) return {};
    return {scenes._routines.Start(this, std::move(routine))};
}

void Component::StopRoutine(RoutineId id) { scenes._routines.Stop(id.number); }

void Component::StopRoutines() {
    scenes._routines.StopOf([this](const Component& owner) { return &owner == this; });
}

void Component::Destroy() {
    if (std::exchange(_destroyed, true)) return;
    ++scenes._version;
    scenes._doomedComponents.push_back(this);
}

void Component::DestroyNow() {
    if (_gone) return;
    End();
    std::erase_if(_node->_components, [this](const auto& component) { return component.get() == this; });
}

void Component::End() {
    if (_gone) return;
    _gone = _destroyed = true;
    StopRoutines();
    Settle();
    if (_created) CallHook(&Component::OnDestroyed);
    EndTasks();
    GetWaiting()->ended = true;    // a coroutine that is running now ends at its next co_await
}

}    // namespace engine
