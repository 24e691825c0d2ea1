#include "shell/screens/ViewGenerator.h"

#include <stdexcept>

#include "core_runtime/tasks/Outcomes.h"
#include "engine/scene/fields.h"
#include "engine/scene/view_file.h"
#include "shell/logging/Logger.h"
#include "shell/screens/NodeView.h"

namespace Tessaro {

// A failure reaches who waits for the view. When the scene has ended meanwhile nobody waits, and it is no error.
static engine::Task<engine::Ref<engine::Node>> InstantiateView(const engine::AssetReference& reference,
                                                               engine::Node* parent) {
    const auto request = engine::Instantiate(reference, parent);
    Vantor::Core::Tasks::Forget(request);
    return request;
}

void ViewGenerator::OnCreated() {
    for (const ViewRefPair& pair : viewRefPair) _assetReferences[pair.name] = pair.reference;
    for (const PreloadPair& pair : preloadedViewsRaw) _preloadedViews[pair.name] = pair.sceneNode;
}

engine::AssetReference ViewGenerator::ReferenceOf(ViewName name) const {
    if (const auto found = _assetReferences.find(name); found != _assetReferences.end()) return found->second;
    const std::string file = engine::EnumName(name);
    if (!engine::HasView(file)) throw std::out_of_range("there is no view " + file);
    return {file};
}

engine::Task<engine::Ref<engine::Node>> ViewGenerator::CreateView(ViewName name, ViewLayer layer,
                                                                  std::string typeName) {
    Logger::Info("{0} will be generated with type {1}", engine::EnumName(name), typeName);
    if (const auto preloaded = _preloadedViews.find(name); preloaded != _preloadedViews.end())
        co_return preloaded->second;
    const engine::AssetReference reference = ReferenceOf(name);
    const auto& parent = layer == ViewLayer::Bottom   ? bottomTransform
                         : layer == ViewLayer::Middle ? middleTransform
                                                      : topTransform;
    const engine::Ref<engine::Node> view = co_await InstantiateView(reference, parent.Get());
    Logger::Info("{0} was generated", engine::EnumName(name));
    co_return view;
}

engine::Task<engine::Ref<engine::Node>> ViewGenerator::CreateViewInWorld(ViewName name) {
    const engine::AssetReference reference = ReferenceOf(name);
    const engine::Ref<engine::Node> node = co_await InstantiateView(reference, gameLayoutTransform.Get());
    for (const auto& component : node->Components())    // a positioner is one too, and may come first
        if (auto* view = dynamic_cast<NodeView*>(component.get()); view && !view->IsInitialized()) view->Initialize();
    co_return node;
}

void ViewGenerator::ViewRefPair::Describe(engine::Fields& fields) {
    fields.Value("name", name);
    fields.Value("reference", reference);
}

void ViewGenerator::PreloadPair::Describe(engine::Fields& fields) {
    fields.Value("name", name);
    fields.Link("sceneNode", sceneNode);
}

void ViewGenerator::Describe(engine::Fields& fields) {
    fields.Records("viewRefPair", viewRefPair, engine::Need::Optional);
    fields.Records("preloadedViewsRaw", preloadedViewsRaw, engine::Need::Optional);
    fields.Link("bottomTransform", bottomTransform);
    fields.Link("middleTransform", middleTransform);
    fields.Link("topTransform", topTransform);
    fields.Link("gameLayoutTransform", gameLayoutTransform);
}

}    // namespace Tessaro
