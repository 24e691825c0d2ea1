#pragma once
#include <vector>

#include "engine/scene/node.h"

// A node and all below it, parents before their children.
namespace Vantor::Core::Util::SceneObjectUtil {

template <class Action> void VisitSceneObjects(const engine::Node& node, Action&& action) { node.Visit(action); }

template <class T> void CollectChildComponents(const engine::Node& node, std::vector<T*>& list) {
    const std::vector<T*> found = node.GetAllInChildren<T>();
    list.insert(list.end(), found.begin(), found.end());
}

}    // namespace Vantor::Core::Util::SceneObjectUtil
