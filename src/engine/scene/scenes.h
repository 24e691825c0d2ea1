#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/async/cancellation.h"
#include "engine/scene/node.h"
#include "engine/scene/running_routines.h"

namespace engine {

// The nodes in the world: those of the loaded scene, and those kept from earlier ones. The frame's phases that belong
// to nodes run here; RunFrame calls them in order. Main thread only.
class Scenes {
public:
    ~Scenes();

    // A scene is a function that makes its nodes. Loading replaces the current one, except kept nodes.
    void Register(std::string name, std::function<void()> make);
    void Load(std::string_view name);      // throws std::invalid_argument for an unknown name
    Task<> LoadLater(std::string name);    // early in the next frame
    const std::string& Current() const { return _current; }
    void Clear();    // everything, kept nodes too, and their memory: between frames only

    const std::vector<std::shared_ptr<Node>>& TopNodes() const { return _top; }
    Node* Find(std::string_view path) const;    // a top node by name, or by slash path down from one
    template <class T> T* First(bool alsoHidden = false) const {
        for (const auto& node : _top)
            if (T* found = FirstIn<T>(*node, alsoHidden)) return found;
        return nullptr;
    }

    // Asked once a frame, with the routines. Its exception fails the task, the token cancels it.
    Task<> WaitUntil(std::function<bool()> isTrue, CancellationToken token = {});

    // Changes with nodes, components, order and activity. Whoever keeps a list over the tree compares it.
    std::uint64_t Version() const { return _version; }

    void Dispatch();
    void Update(float seconds);    // start hooks due, then updates: parent before child, components in file order.
                                   // Whatever becomes active later in the frame starts before the late updates
    void StepRoutines();           // those whose wait is over, in the order started
    void LateUpdate(float seconds);
    void StepEndOfFrame();
    void FreeDestroyed();    // hooks of what was destroyed during the frame, then the memory

    void SendFocus(bool focus);
    void SendPause(bool pause);
    void SendQuit();

private:
    friend class Component;
    friend class Node;
    template <class T> static T* FirstIn(const Node& node, bool alsoHidden) {
        if (!alsoHidden && !node.IsActiveInScene()) return nullptr;
        if (T* found = node.Get<T>()) return found;
        for (const auto& child : node.Children())
            if (T* found = FirstIn<T>(*child, alsoHidden)) return found;
        return nullptr;
    }

    std::shared_ptr<Node> Own(Node* node);    // what nobody holds any more is freed between frames
    std::shared_ptr<Component> Own(Component* component);
    void FreeMemory();
    template <class... Args> void Send(void (Component::*hook)(Args...), std::type_identity_t<Args>... args);
    void List();
    void ListNode(const Node& node);
    void Start();
    template <class... Args>
    void CallEach(std::vector<Component*>& list, bool Component::* wants, void (Component::*hook)(Args...),
                  std::type_identity_t<Args>... args);

    std::string _current;
    std::vector<std::shared_ptr<Node>> _top;
    std::map<std::string, std::function<void()>, std::less<>> _makers;
    std::uint64_t _version = 0;
    RunningRoutines _routines;

    std::vector<Component*> _toStart, _toUpdate, _toUpdateLate, _toDispatch;    // active ones in tree order
    std::uint64_t _listed = 0;                                                  // Version() when these lists were made

    std::vector<Node*> _doomedNodes, _deadNodes;    // to be destroyed, and only to be freed, at the end of the frame
    std::vector<Component*> _doomedComponents, _deadComponents;
};

inline Scenes scenes;

}    // namespace engine
