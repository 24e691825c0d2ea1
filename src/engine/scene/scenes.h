#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

namespace engine {

// All that is in the world right now: the top nodes of the loaded scene and of those that survive its change. The frame's
// phases that belong to nodes run here; engine.cpp calls them in their order. Main thread only.
class Scenes {
public:
    // A scene is a function that makes its nodes. Loading replaces the current one, except kept nodes.
    void Register(std::string name, std::function<void()> make);
    void Load(std::string_view name);         // throws std::invalid_argument for an unknown name
    Task<> LoadLater(std::string name);       // early in the next frame
    const std::string& Current() const { return _current; }
    void Clear();    // everything, kept nodes too

    const std::vector<std::shared_ptr<Node>>& TopNodes() const { return _top; }
    Node* Find(std::string_view path) const;    // a top node by name, or by slash path down from one
    template <class T> T* First(bool alsoHidden = false) const {
        for (const auto& node : _top)
            if (T* found = FirstIn<T>(*node, alsoHidden)) return found;
        return nullptr;
    }

    // Another number after every change of nodes, components, order or activity. Who keeps a list over the tree compares it.
    std::uint64_t Version() const { return _version; }

    // The phases, as the frame calls them.
    void Dispatch();                   // dispatch hooks
    void Update(float seconds);        // start hooks due, then updates: parent before child, components in file order
    void StepRoutines();               // those whose wait is over, in the order started
    void LateUpdate(float seconds);
    void StepEndOfFrame();
    void FreeDestroyed();              // hooks of what was destroyed during the frame, then the memory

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

    std::string _current;
    std::vector<std::shared_ptr<Node>> _top;
    std::map<std::string, std::function<void()>, std::less<>> _makers;
    std::uint64_t _version = 0;
};

inline Scenes scenes;

}  // namespace engine
