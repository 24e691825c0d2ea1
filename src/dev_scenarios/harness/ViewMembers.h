#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

// A view's inner members, by the names under which its file links and binds them. All throw when it has no such member.
namespace dev_scenarios {

// The node of a link, or all nodes of a list of links.
std::vector<engine::Node*> LinkedNodes(engine::Component& view, std::string_view member);
void CallOperation(engine::Component& view, std::string_view operation);

template <class T> T* Linked(engine::Component& view, std::string_view member) {
    return LinkedNodes(view, member).front()->Get<T>();
}

}    // namespace dev_scenarios
