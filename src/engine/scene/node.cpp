#include "engine/scene/node.h"

#include <algorithm>

#include "engine/base/console.h"
#include "engine/scene/scenes.h"

namespace engine {

Node::Node(std::string name) : _name(std::move(name)) {}
Node::~Node() = default;

Ref<Node> Node::Make(std::string name, Node* parent) { return MakeLoose(std::move(name))->Enter(parent); }

std::shared_ptr<Node> Node::MakeLoose(std::string name, bool active, Node* looseParent) {
    const auto node = scenes.Own(new Node(std::move(name)));
    node->_active = active;
    node->_parent = looseParent;
    if (looseParent) looseParent->_children.push_back(node);
    else node->_loose = true;
    return node;
}

Ref<Node> Node::Enter(Node* parent) {
    _loose = false;
    _parent = parent;
    Siblings().push_back(shared_from_this());
    MoveWorld();
    ++scenes._version;
    const Ref<Node> entered = this;
    Settle();
    return entered;
}

// --- the tree

std::vector<std::shared_ptr<Node>>& Node::Siblings() const { return _parent ? _parent->_children : scenes._top; }

std::vector<std::shared_ptr<Node>>::iterator Node::FindPlace() const {
    return std::find_if(Siblings().begin(), Siblings().end(), [this](const auto& node) { return node.get() == this; });
}

void Node::SetParent(Node* parent) {
    if (_loose) return static_cast<void>(Enter(parent));
    if (_gone || parent == _parent) return;
    if (parent && (parent->_gone || parent->IsInside(*this)))
        return console.Error("node " + _name + " can't move to " + parent->_name + ", which is gone or inside it");
    const auto place = FindPlace();
    auto self = std::move(*place);
    Siblings().erase(place);
    _parent = parent;
    Siblings().push_back(std::move(self));
    MoveWorld();
    ++scenes._version;
    Settle();
    for (Component* component : Subtree().components) component->CallHook(&Component::OnParentChanged);
}

int Node::Place() const {
    const auto place = FindPlace();
    return place == Siblings().end() ? 0 : static_cast<int>(place - Siblings().begin());
}

void Node::SetPlace(int place) {
    const auto from = FindPlace(), first = Siblings().begin(), end = Siblings().end();
    if (from == end) return;
    const auto to = first + std::clamp<std::ptrdiff_t>(place, 0, end - first - 1);
    if (from == to) return;
    if (from < to) std::rotate(from, from + 1, to + 1);
    else std::rotate(to, from, from + 1);
    ++scenes._version;
}

void Node::MoveLast() { SetPlace(static_cast<int>(Siblings().size())); }

bool Node::IsInside(const Node& ancestor) const {
    const Node* node = this;
    while (node && node != &ancestor) node = node->_parent;
    return node;
}

bool Node::IsEnding() const {
    const Node* node = this;
    while (node && !node->_destroyed) node = node->_parent;
    return node;
}

Node* Node::Child(std::string_view name) const {
    for (const auto& child : _children)
        if (child->_name == name) return child.get();
    return nullptr;
}

Node* Node::Find(std::string_view path) const { return FindIn(_children, path); }

Node* Node::FindIn(const std::vector<std::shared_ptr<Node>>& nodes, std::string_view path) {
    const std::size_t slash = path.find('/');
    for (const auto& node : nodes) {
        if (node->_name != path.substr(0, slash)) continue;
        if (slash == path.npos) return node.get();
        if (Node* found = node->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

bool Node::IsCalled(std::string_view path, const Node* root) const {
    const auto slash = path.rfind('/');
    if (_name != path.substr(slash + 1)) return false;
    return slash == path.npos || (this != root && _parent && _parent->IsCalled(path.substr(0, slash), root));
}

Node::Inside Node::Subtree() const {
    Inside all;
    Visit([&](const Node& node) {
        all.nodes.push_back(const_cast<Node*>(&node));
        for (const auto& component : node._components) all.components.push_back(component.get());
    });
    return all;
}

// --- active or hidden

void Node::SetActive(bool active) {
    if (active == _active) return;
    _active = active;
    Settle();
}

bool Node::BelongsAwake() const { return _active && !_gone && (_parent ? _parent->_awake : !_loose); }

void Node::Settle() {
    if (BelongsAwake() == _awake) return;
    ++scenes._version;
    // All flags first, so that a parent's hook finds its children as they will be.
    std::vector<Component*> changed;
    Mark(changed);
    if (!_awake) scenes._routines.StopOf([](const Component& owner) { return !owner._node->_awake; });
    for (Component* component : changed) component->Settle();
}

void Node::Mark(std::vector<Component*>& changed) {
    _awake = !_awake;
    for (const auto& component : _components) changed.push_back(component.get());
    for (const auto& child : _children)
        if (child->BelongsAwake() != child->_awake) child->Mark(changed);
}

void Node::Attach(Component* component) {
    component->_node = this;
    _components.push_back(scenes.Own(component));
    ++scenes._version;
    component->Settle();
}

// --- placement

Vec3 Node::LocalAngles() const { return _rotation.ToAngles(); }

void Node::SetLocalPosition(Vec3 position) {
    if (position == _position) return;
    _position = position;
    MoveWorld();
}

void Node::SetLocalScale(Vec3 scale) {
    if (scale == _scale) return;
    _scale = scale;
    MoveWorld();
}

void Node::SetLocalAngles(Vec3 degrees) { SetLocalRotation(Quaternion::FromAngles(degrees)); }

void Node::SetLocalRotation(const Quaternion& rotation) {
    if (rotation == _rotation) return;
    _rotation = rotation;
    MoveWorld();
}

Quaternion Node::Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }

void Node::SetPosition(Vec3 position) {
    SetLocalPosition(_parent ? _parent->World().Inverse().Point(position) : position);
}

void Node::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}

const Matrix& Node::World() const {
    if (_worldIsOld) {
        const Matrix local = Matrix::From(_position, _rotation, _scale);
        _world = _parent ? _parent->World() * local : local;
        _worldIsOld = false;
    }
    return _world;
}

void Node::MoveWorld() {
    if (_worldIsOld) return;    // so is all below it
    _worldIsOld = true;
    for (const auto& child : _children) child->MoveWorld();
}

// --- the end

void Node::Destroy() {
    if (std::exchange(_destroyed, true)) return;
    ++scenes._version;
    scenes._doomedNodes.push_back(this);
}

void Node::DestroyNow() {
    if (_gone) return;
    _gone = _destroyed = true;
    ++scenes._version;
    Settle();
    // Nodes marked as gone can't leave the subtree any more. Children end before their parents.
    const Inside all = Subtree();
    for (Node* node : all.nodes) node->_gone = node->_destroyed = true;
    for (auto component = all.components.rbegin(); component != all.components.rend(); ++component) (*component)->End();
    for (Node* node : all.nodes) {
        node->_components.clear();
        node->_children.clear();
    }
    if (const auto place = FindPlace(); place != Siblings().end()) Siblings().erase(place);
}

void Node::KeepAcrossScenes() { _kept = true; }

}    // namespace engine
