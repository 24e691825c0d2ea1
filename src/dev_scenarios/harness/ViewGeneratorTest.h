#pragma once
#include <map>
#include <vector>

#include "shell/screens/NodeView.h"
#include "shell/screens/ViewGenerator.h"

namespace Tessaro::Test::PlayMode::PlayModeExtensions {

// Makes a new view for every request: all screens under one canvas, things of the table at the top of the scene.
class ViewGeneratorTest : public engine::Component, public IViewGenerator {
public:
    // T may stand anywhere in the view.
    template <class T> engine::Task<engine::Ref<T>> CreateViewCanvas(ViewName name) {
        return Inside<T>(CreateView(name, ViewLayer::Middle, {}));
    }
    template <class T> engine::Task<engine::Ref<T>> CreateViewWorld(ViewName name) {
        return Inside<T>(CreateViewInWorld(name));
    }
    engine::Node* GetGameLayoutParent() override { return nullptr; }
    engine::Node& MainCanvas() const { return *mainCanvas; }

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    using Making = engine::Task<engine::Ref<engine::Node>>;

    template <class T> static engine::Task<engine::Ref<T>> Inside(Making making) {
        const engine::Ref<engine::Node> node = co_await making;
        co_return engine::Ref<T>(node->GetInChildren<T>());
    }
    Making CreateView(ViewName name, ViewLayer layer, std::string typeName) override;
    Making CreateViewInWorld(ViewName name) override;

    std::vector<ViewGenerator::ViewRefPair> viewRefPair;
    engine::Ref<engine::Node> mainCanvas;
    std::map<ViewName, engine::AssetReference> _assetReferences;
};

}    // namespace Tessaro::Test::PlayMode::PlayModeExtensions
