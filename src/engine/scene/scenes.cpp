#include "engine/scene/scenes.h"

#include <stdexcept>

namespace engine {

Scenes::~Scenes() {
    // The program ends: no more hooks, but no leak either.
    _routines.StopAll();
    _top.clear();
    FreeMemory();
}

// --- what is loaded

void Scenes::Register(std::string name, std::function<void()> make) { _makers[std::move(name)] = std::move(make); }

void Scenes::Load(std::string_view name) {
    const auto found = _makers.find(name);
    if (found == _makers.end()) throw std::invalid_argument("no scene is called " + std::string(name));
    const auto make = found->second;
    _current = name;

    std::vector<Node*> kept, old;
    for (const auto& top : _top)
        if (!top->_kept) {
            old.push_back(top.get());
            for (Node* node : top->Subtree().nodes)
                if (node->_kept && (kept.empty() || !node->IsInside(*kept.back()))) kept.push_back(node);
        }
    for (Node* node : kept) node->SetParent(nullptr);
    for (Node* node : old) node->DestroyNow();
    make();
}

Task<> Scenes::LoadLater(std::string name) {
    const TaskSource<> source;
    mainThread.Post([this, source, name = std::move(name)] {
        try {
            Load(name);
            source.SetResult();
        } catch (...) { source.SetError(std::current_exception()); }
    });
    return source.Task();
}

void Scenes::Clear() {
    while (!_top.empty()) _top.front()->DestroyNow();
    _routines.StopAll();
    _current.clear();
    FreeDestroyed();
}

Node* Scenes::Find(std::string_view path) const { return Node::FindIn(_top, path); }

static Routine Watch(std::function<bool()> isTrue, CancellationToken token, TaskSource<> source) {
    std::exception_ptr error;
    co_await Until{[&] {
        try {
            return token.IsCancelled() || isTrue();
        } catch (...) {
            error = std::current_exception();
            return true;
        }
    }};
    if (error) source.SetError(error);
    else if (token.IsCancelled()) source.SetCancelled();
    else source.SetResult();
}

Task<> Scenes::WaitUntil(std::function<bool()> isTrue, CancellationToken token) {
    const TaskSource<> source;
    _routines.Start(/*owner=*/nullptr, Watch(std::move(isTrue), std::move(token), source));
    return source.Task();
}

// --- the frame

void Scenes::List() {
    if (_listed == _version) return;
    _listed = _version;
    for (auto* list : {&_toStart, &_toUpdate, &_toUpdateLate, &_toDispatch}) list->clear();
    for (const auto& node : _top) ListNode(*node);
}

void Scenes::ListNode(const Node& node) {
    if (!node._awake) return;
    for (const auto& component : node._components) {
        if (!component->_awake) continue;
        if (!component->_started) _toStart.push_back(component.get());
        if (component->_updates) _toUpdate.push_back(component.get());
        if (component->_updatesLate) _toUpdateLate.push_back(component.get());
        if (component->_dispatches) _toDispatch.push_back(component.get());
    }
    for (const auto& child : node._children) ListNode(*child);
}

void Scenes::Start() {
    for (List(); !_toStart.empty(); List())    // a start hook may show more
        for (Component* component : std::exchange(_toStart, {}))
            if (component->_awake && !std::exchange(component->_started, true))
                component->CallHook(&Component::OnStart);
}

// What becomes active meanwhile has its turn in the next frame.
template <class... Args>
void Scenes::CallEach(std::vector<Component*>& list, bool Component::* wants, void (Component::*hook)(Args...),
                      std::type_identity_t<Args>... args) {
    for (Component* component : list)
        if (component->_awake) component->CallHook(hook, args...);
    std::erase_if(list, [wants](Component* component) { return !(component->*wants); });
}

void Scenes::Dispatch() {
    List();
    CallEach(_toDispatch, &Component::_dispatches, &Component::OnDispatch);
}

void Scenes::Update(float seconds) {
    Start();
    CallEach(_toUpdate, &Component::_updates, &Component::OnUpdate, seconds);
}

void Scenes::LateUpdate(float seconds) {
    Start();
    CallEach(_toUpdateLate, &Component::_updatesLate, &Component::OnLateUpdate, seconds);
}

void Scenes::StepRoutines() { _routines.Step(); }
void Scenes::StepEndOfFrame() { _routines.StepEndOfFrame(); }

template <class... Args> void Scenes::Send(void (Component::*hook)(Args...), std::type_identity_t<Args>... args) {
    std::vector<Component*> receivers;
    for (const auto& node : _top)
        for (Component* component : node->Subtree().components) receivers.push_back(component);
    for (Component* component : receivers)
        if (component->_awake) component->CallHook(hook, args...);
}

void Scenes::SendFocus(bool focus) { Send(&Component::OnFocus, focus); }
void Scenes::SendPause(bool pause) { Send(&Component::OnPause, pause); }
void Scenes::SendQuit() { Send(&Component::OnQuit); }

// --- the end of nodes and components

std::shared_ptr<Node> Scenes::Own(Node* node) {
    return {node, [this](Node* dead) { _deadNodes.push_back(dead); }};
}

std::shared_ptr<Component> Scenes::Own(Component* component) {
    return {component, [this](Component* dead) { _deadComponents.push_back(dead); }};
}

void Scenes::FreeDestroyed() {
    do {
        while (!_doomedComponents.empty() || !_doomedNodes.empty()) {
            for (Component* component : std::exchange(_doomedComponents, {})) component->DestroyNow();
            for (Node* node : std::exchange(_doomedNodes, {})) node->DestroyNow();
        }
        FreeMemory();
    } while (!_doomedComponents.empty() || !_doomedNodes.empty());    // a destructor may end others
}

void Scenes::FreeMemory() {
    std::vector<Node*> nodes;    // freed last, as components may use their nodes while they end
    while (!_deadComponents.empty() || !_deadNodes.empty()) {
        for (Node* node : std::exchange(_deadNodes, {})) {
            node->_components.clear();
            node->_children.clear();
            nodes.push_back(node);
        }
        for (Component* component : std::exchange(_deadComponents, {})) {
            component->EndTasks();    // first, as the coroutines' locals may refer to members
            delete component;
        }
    }
    for (Node* node : nodes) delete node;
}

}    // namespace engine
