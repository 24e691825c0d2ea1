#pragma once
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/async/task.h"
#include "engine/base/ref.h"
#include "engine/base/type_name.h"
#include "engine/scene/node.h"
#include "shell/screens/ViewName.h"

namespace Tessaro {

enum class ViewLayer { Bottom, Middle, Top };

// Makes views by name, each on one of three layers, or as an object on the table. A request that can't be met fails.
class IViewGenerator {
public:
    virtual ~IViewGenerator() = default;

    // T is the view's component, or an interface of it.
    template <class T> engine::Task<engine::Ref<T>> GetViewFromBottom(ViewName name) {
        return GetView<T>(name, ViewLayer::Bottom);
    }
    template <class T> engine::Task<engine::Ref<T>> GetViewFromMiddle(ViewName name) {
        return GetView<T>(name, ViewLayer::Middle);
    }
    template <class T> engine::Task<engine::Ref<T>> GetViewFromTop(ViewName name) {
        return GetView<T>(name, ViewLayer::Top);
    }
    template <class T> engine::Task<engine::Ref<T>> GetView(ViewName name, ViewLayer layer) {
        return ViewOf<T>(name, CreateView(name, layer, engine::FullTypeName<T>()));
    }
    template <class T> engine::Task<engine::Ref<T>> GetViewInWorld(ViewName name) {
        return ViewOf<T>(name, CreateViewInWorld(name));
    }

    virtual engine::Node* GetGameLayoutParent() = 0;

protected:
    virtual engine::Task<engine::Ref<engine::Node>> CreateView(ViewName name, ViewLayer layer,
                                                               std::string typeName) = 0;
    // Makes a thing on the table, and initialises its NodeView.
    virtual engine::Task<engine::Ref<engine::Node>> CreateViewInWorld(ViewName name) = 0;

private:
    template <class T>
    static engine::Task<engine::Ref<T>> ViewOf(ViewName name, engine::Task<engine::Ref<engine::Node>> making) {
        const engine::Ref<engine::Node> node = co_await making;
        if (node)
            for (const auto& component : node->Components())
                if (auto view = std::dynamic_pointer_cast<T>(component)) co_return engine::Ref<T>(view);
        throw std::runtime_error("the view " + engine::EnumName(name) + " has no " + engine::FullTypeName<T>());
    }
};

}    // namespace Tessaro
