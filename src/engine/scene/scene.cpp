#include "engine/scene/scene.h"

namespace engine {

void Component::StartRoutine(Routine routine) {
    if (routine.Step(0, 0)) _routines.push_back(std::move(routine));    // the first stretch runs at once
}

void Component::StopRoutines() {
    std::erase_if(_routines, [](Routine& routine) { return routine.Stop(); });
}

void Component::StepRoutines(double gameDelta, double realDelta) {
    for (auto routine = _routines.begin(); routine != _routines.end();)
        routine = routine->Step(gameDelta, realDelta) ? std::next(routine) : _routines.erase(routine);
}

Ref<Node> Node::AddChild(std::shared_ptr<Node> child) {
    child->_parent = this;
    _children.push_back(child);
    if (_awake && child->_active) child->Wake();
    return child;
}

Ref<Node> Node::Find(std::string_view name) {
    if (_name == name) return shared_from_this();
    for (const auto& child : _children)
        if (auto found = child->Find(name)) return found;
    return {};
}

void Node::SetActive(bool active) {
    if (active == _active) return;
    _active = active;
    const bool parentAwake = !_parent || _parent->_awake;
    if (active && parentAwake) Wake();
    else if (_awake) Sleep();
}

void Node::Add(std::shared_ptr<Component> component) {
    component->_node = this;
    _components.push_back(std::move(component));
}

void Node::Wake() {
    _awake = true;
    for (const auto& component : std::vector(_components)) {
        if (!std::exchange(component->_created, true)) component->OnCreated();
        component->OnEnabled();
    }
    for (const auto& child : std::vector(_children))
        if (child->_active) child->Wake();
}

void Node::Sleep() {
    _awake = false;
    for (const auto& component : std::vector(_components)) {
        component->StopRoutines();
        component->OnDisabled();
    }
    for (const auto& child : std::vector(_children))
        if (child->_awake) child->Sleep();
}

void Node::Step(double gameDelta, double realDelta) {
    if (!_parent && _active && !_awake) Wake();
    if (!_awake) return;
    for (const auto& component : std::vector(_components)) {
        if (!std::exchange(component->_started, true)) component->OnStart();
        component->OnUpdate(gameDelta);
        component->StepRoutines(gameDelta, realDelta);
    }
    for (const auto& child : std::vector(_children)) child->Step(gameDelta, realDelta);
}

}  // namespace engine
