#pragma once
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/scene/fields.h"

namespace engine {

// Says where and why, as "file:line: reason".
struct ViewFileError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The components that view files may name. Every folder adds its own in one function.
class ComponentCatalogue {
public:
    template <class T> void Add(const std::string& name) {
        _makers[name] = [] { return std::make_shared<T>(); };
    }
    std::shared_ptr<Component> Make(const std::string& name) const;    // none when there is no such component

private:
    std::map<std::string, std::function<std::shared_ptr<Component>()>> _makers;
};

// Builds the nodes that a view file describes: <node> elements, and in them one element a component.
std::shared_ptr<Node> LoadView(const std::string& path, const ComponentCatalogue& catalogue);

}  // namespace engine
