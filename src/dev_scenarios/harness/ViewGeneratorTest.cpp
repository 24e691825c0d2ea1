#include "dev_scenarios/harness/ViewGeneratorTest.h"

#include "engine/scene/fields.h"

namespace Tessaro::Test::PlayMode::PlayModeExtensions {

void ViewGeneratorTest::OnCreated() {
    for (const auto& [name, reference] : viewRefPair) _assetReferences[name] = reference;
}

ViewGeneratorTest::Making ViewGeneratorTest::CreateView(ViewName name, ViewLayer, std::string) {
    return engine::Instantiate(_assetReferences.at(name), mainCanvas.Get());
}

ViewGeneratorTest::Making ViewGeneratorTest::CreateViewInWorld(ViewName name) {
    const engine::Ref<engine::Node> node = co_await engine::Instantiate(_assetReferences.at(name));
    if (auto* view = node->Get<NodeView>()) view->Initialize();
    co_return node;
}

void ViewGeneratorTest::Describe(engine::Fields& fields) {
    fields.Records("viewRefPair", viewRefPair);
    fields.Link("mainCanvas", mainCanvas);
}

}    // namespace Tessaro::Test::PlayMode::PlayModeExtensions
