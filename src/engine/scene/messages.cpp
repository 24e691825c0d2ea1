#include "engine/scene/messages.h"

#include "engine/base/console.h"
#include "engine/scene/fields.h"
#include "engine/scene/scenes.h"

namespace engine {

static void Deliver(const std::string& node, const std::string& operation, const std::string& text) {
    std::vector<Component*> receivers;
    for (const auto& top : scenes.TopNodes())
        top->Visit([&](const Node& candidate) {
            if (candidate.Name() != node) return;
            for (const auto& component : candidate.Components()) receivers.push_back(component.get());
        });
    for (Component* receiver : receivers)
        if (const auto found = FindOperation(*receiver, operation)) return found->call(std::vector{Value(text)});
    console.Warning("a message came for " + node + ", but no node of that name offers " + operation);
}

void SendNodeMessage(std::string node, std::string operation, std::string text) {
    mainThread.Post([node = std::move(node), operation = std::move(operation), text = std::move(text)] {
        Deliver(node, operation, text);
    });
}

}    // namespace engine
