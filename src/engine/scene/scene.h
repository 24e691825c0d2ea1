#pragma once
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"
#include "engine/scene/routine.h"
#include "engine/async/task.h"

namespace engine {

class Node;
class Fields;

// One piece of behaviour on a node. The hooks run on the main thread.
class Component : public TaskOwner, public std::enable_shared_from_this<Component> {
public:
    virtual ~Component() = default;

    virtual void OnCreated() {}     // once, when the node is active for the first time; all its fields are set
    virtual void OnEnabled() {}
    virtual void OnStart() {}       // once, before the first update
    virtual void OnUpdate(double /*seconds*/) {}
    virtual void OnDisabled() {}    // also when a parent is hidden
    virtual void OnDestroyed() {}

    // Names the fields and operations that a view file may set.
    virtual void Describe(Fields&) {}

    Node& GetNode() const { return *_node; }
    void StartRoutine(Routine routine);
    void StopRoutines();

private:
    friend class Node;
    void StepRoutines(double gameDelta, double realDelta);

    Node* _node = nullptr;
    bool _created = false;
    bool _started = false;
    std::list<Routine> _routines;
};

// A place in the scene tree. A node owns its children and its components.
class Node : public std::enable_shared_from_this<Node> {
public:
    explicit Node(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    Node* Parent() const { return _parent; }
    const std::vector<std::shared_ptr<Node>>& Children() const { return _children; }
    Ref<Node> AddChild(std::shared_ptr<Node> child);
    Ref<Node> Find(std::string_view name);

    bool IsActive() const { return _active; }
    bool IsActiveInScene() const { return _active && (!_parent || _parent->IsActiveInScene()); }
    void SetActive(bool active);

    void Add(std::shared_ptr<Component> component);
    template <class T> Ref<T> Get() const {
        for (const auto& component : _components)
            if (auto found = std::dynamic_pointer_cast<T>(component)) return found;
        return {};
    }

    void Step(double gameDelta, double realDelta);

private:
    void Wake();      // created and enabled hooks, this node first, then the children
    void Sleep();     // disabled hooks; ends the routines

    std::string _name;
    Node* _parent = nullptr;
    bool _active = true;
    bool _awake = false;
    std::vector<std::shared_ptr<Node>> _children;
    std::vector<std::shared_ptr<Component>> _components;
};

}  // namespace engine
