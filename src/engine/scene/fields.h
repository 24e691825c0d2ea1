#pragma once
#include <functional>
#include <string>
#include <type_traits>

#include "engine/scene/scene.h"

namespace engine {

// Whether a view file has to set a field. An optional one keeps the value that the component gave it.
enum class Need { Required, Optional };

// What a component lets a view file set. Loading, copying and checking a view all use this one list.
class Fields {
public:
    virtual ~Fields() = default;
    virtual void Value(const char* name, std::string& field, Need need = Need::Required) = 0;
    virtual void Value(const char* name, double& field, Need need = Need::Required) = 0;

    // A node of the same view, or the component of that type on it.
    template <class T> void Link(const char* name, Ref<T>& field, Need need = Need::Required) {
        LinkNode(name, need, [&field](Node& node) {
            if constexpr (std::is_same_v<T, Node>) field = node.shared_from_this();
            else field = node.Get<T>();
            return static_cast<bool>(field);
        });
    }

protected:
    virtual void LinkNode(const char* name, Need need, std::function<bool(Node&)> assign) = 0;
};

}  // namespace engine
