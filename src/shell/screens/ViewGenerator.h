#pragma once
#include <map>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/scene/component.h"
#include "shell/screens/IViewGenerator.h"

namespace Tessaro {

// Stands in the first scene and knows the layers. Only views whose files have other names are listed here.
class ViewGenerator : public engine::Component, public IViewGenerator {
public:
    struct ViewRefPair {
        ViewName name = ViewName::None;
        engine::AssetReference reference;
        void Describe(engine::Fields& fields);
    };
    struct PreloadPair {    // there from the start, and the same one for everybody who asks
        ViewName name = ViewName::None;
        engine::Ref<engine::Node> sceneNode;
        void Describe(engine::Fields& fields);
    };

    engine::Node* GetGameLayoutParent() override { return gameLayoutTransform.Get(); }
    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

protected:
    engine::Task<engine::Ref<engine::Node>> CreateView(ViewName name, ViewLayer layer, std::string typeName) override;
    engine::Task<engine::Ref<engine::Node>> CreateViewInWorld(ViewName name) override;

private:
    engine::AssetReference ReferenceOf(ViewName name) const;    // throws std::out_of_range

    std::vector<ViewRefPair> viewRefPair;
    std::vector<PreloadPair> preloadedViewsRaw;
    engine::Ref<engine::Node> bottomTransform, middleTransform, topTransform, gameLayoutTransform;
    std::map<ViewName, engine::AssetReference> _assetReferences;
    std::map<ViewName, engine::Ref<engine::Node>> _preloadedViews;
};

}    // namespace Tessaro
