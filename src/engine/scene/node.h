#pragma once
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/matrix.h"
#include "engine/base/ref.h"
#include "engine/scene/component.h"

namespace engine {

// A place in the scene tree. The scene owns the top nodes, a node its children and components. Everybody else holds a
// Ref. Later siblings draw on top and are hit first.
class Node : public std::enable_shared_from_this<Node> {
public:
    // A node of the current scene, at its top when there is no parent.
    static Ref<Node> Make(std::string name, Node* parent = nullptr);

    // Nodes outside of the scene, for building a whole subtree first. Their hooks run once the topmost enters it.
    static std::shared_ptr<Node> MakeLoose(std::string name, bool active = true, Node* looseParent = nullptr);
    Ref<Node> Enter(Node* parent);    // null: at the top of the scene

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    // --- the tree
    Node* Parent() const { return _parent; }
    const std::vector<std::shared_ptr<Node>>& Children() const { return _children; }
    void SetParent(Node* parent);    // keeps the local placement; null: the top of the scene
    int Place() const;               // among its siblings
    void SetPlace(int place);        // clamped
    void MoveFirst() { SetPlace(0); }
    void MoveLast();
    bool IsInside(const Node& ancestor) const;    // it or one of its descendants
    Node* Child(std::string_view name) const;
    Node* Find(std::string_view path) const;    // "SafeArea/ChestList": child by child
    // Whether its path ends with this one; nodes above `root` don't count.
    bool IsCalled(std::string_view path, const Node* root = nullptr) const;

    // --- active or hidden. Setting the flag runs the hooks down the subtree inside the call.
    bool IsActive() const { return _active; }
    bool IsActiveInScene() const { return _awake; }
    void SetActive(bool active);

    // --- components, by class or interface
    template <std::derived_from<Component> T, class... Arguments> T* Add(Arguments&&... arguments) {
        T* component = Component::New<T>(std::forward<Arguments>(arguments)...);
        Attach(component);
        return component;
    }
    void Attach(Component* component);    // takes ownership; on an active node OnCreated runs inside this call
    template <class T> T* Get() const {
        for (const auto& component : _components)
            if (auto found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T> T* GetInParents() const {    // on it or its ancestors
        for (const Node* node = this; node; node = node->_parent)
            if (T* found = node->Get<T>()) return found;
        return nullptr;
    }
    template <class T> T* GetInChildren() const {    // on it and its descendants, parent first, hidden ones included
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->GetInChildren<T>()) return found;
        return nullptr;
    }
    template <class T> std::vector<T*> GetAllInChildren() const {
        std::vector<T*> found;
        Visit([&](const Node& node) {
            for (const auto& component : node._components)
                if (auto match = dynamic_cast<T*>(component.get())) found.push_back(match);
        });
        return found;
    }
    const std::vector<std::shared_ptr<Component>>& Components() const { return _components; }
    template <class Action> void Visit(Action&& action) const {    // it and its descendants, parent first
        action(*this);
        for (const auto& child : _children) child->Visit(action);
    }

    // --- placement, in the parent's frame and in the world's. Screens and table share one world.
    Vec3 LocalPosition() const { return _position; }
    Vec3 LocalScale() const { return _scale; }
    Vec3 LocalAngles() const;    // degrees, 0 to 360
    Quaternion LocalRotation() const { return _rotation; }
    void SetLocalPosition(Vec3 position);
    void SetLocalScale(Vec3 scale);
    void SetLocalAngles(Vec3 degrees);
    void SetLocalRotation(const Quaternion& rotation);
    Vec3 Position() const { return World().origin; }
    Quaternion Rotation() const;
    void SetPosition(Vec3 position);
    void SetRotation(const Quaternion& rotation);
    const Matrix& World() const;    // from its own frame to the world's

    // --- the end
    void Destroy();       // at the end of the frame: hooks and memory. From now on left out of layout, drawing and hits
    void DestroyNow();    // hooks inside the call; links to it read null
    bool IsDestroyed() const { return _destroyed; }
    bool IsEnding() const;    // it or a node above is destroyed
    void KeepAcrossScenes();

    // A copy with all components and their fields; links inside the subtree lead to the copies, others stay. Operations
    // bound by view files are copied, handlers added by code aren't. Under the parent, or at the world's origin without
    // rotation.
    Ref<Node> Copy(Node* parent = nullptr) const;

    ~Node();

private:
    friend class Component;
    friend class Scenes;
    explicit Node(std::string name);

    struct Inside {
        std::vector<Node*> nodes;
        std::vector<Component*> components;
    };
    Inside Subtree() const;    // as it is now: hooks may change it
    std::vector<std::shared_ptr<Node>>& Siblings() const;
    std::vector<std::shared_ptr<Node>>::iterator FindPlace() const;
    static Node* FindIn(const std::vector<std::shared_ptr<Node>>& nodes, std::string_view path);

    bool BelongsAwake() const;
    void Settle();    // brings the subtree in line with the flags: this node's hooks, then the children's
    void Mark(std::vector<Component*>& changed);
    void MoveWorld();    // marks the subtree's world placement as old

    std::string _name;
    Node* _parent = nullptr;
    bool _active = true;
    bool _awake = false;
    bool _destroyed = false;
    bool _gone = false;     // its destruction has begun
    bool _loose = false;    // topmost of a subtree that isn't in the scene yet
    bool _kept = false;
    std::vector<std::shared_ptr<Node>> _children;
    std::vector<std::shared_ptr<Component>> _components;

    Vec3 _position, _scale{1, 1, 1};
    Quaternion _rotation;
    mutable Matrix _world;
    mutable bool _worldIsOld = true;
};

}    // namespace engine
