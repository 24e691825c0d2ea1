#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/ui/list_view.h"
#include "store/models/StoreData.h"

namespace Tessaro {

// Puts the store's pages into the list on its node, each as wide as the list. A swipe turns one page.
class StoreContentAdapter : public engine::Component {
public:
    engine::Event<EStoreSection, const std::shared_ptr<ProductItem>&> OnPurchase;
    engine::Event<EStoreSection, const std::string&> OnCodeVerify;
    engine::Event<> OnSnapped;    // the list has moved, and one page fills it

    void RetrieveDataAndUpdate(std::vector<StoreContentModel> pages);
    bool HasPages() const { return !_models.empty(); }
    EStoreSection SectionInView() const;
    bool ScrollTo(EStoreSection section);    // false when it has no page

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void Bind(engine::Node& row, int index);
    void Fill(engine::Node& row, int index);

    engine::Ref<engine::ListView> list;

    std::vector<StoreContentModel> _models;
    engine::Subscription _onMoved;
};

}    // namespace Tessaro
