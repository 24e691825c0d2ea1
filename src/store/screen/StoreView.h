/*
 * Stands between the store's listener and the adapter that holds the pages. Product data goes
 * straight to the adapter, while section changes pass through private methods that scroll it and
 * then update the tabs.
 */
#pragma once
#include <vector>

#include "shell/screens/BaseView.h"
#include "store/screen/IStoreView.h"
#include "store/screen/StoreContentAdapter.h"
#include "store/screen/StoreTabButton.h"

namespace Tessaro {

// The store screen: its pages side by side, and tabs that follow the one in view.
class StoreView : public BaseView, public IStoreView {
public:
    void SetProducts(const std::vector<StoreContentModel>& pages) override { adapter->RetrieveDataAndUpdate(pages); }
    void SetSectionActive(EStoreSection section) override;
    void SetPartnerStatus(EStoreSection section, bool active) override;
    void Hide() override;

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnSectionTabSelected(EStoreSection section);
    void OnPurchaseClicked(EStoreSection section, const std::shared_ptr<ProductItem>& product);
    void OnCodeVerify(EStoreSection section, const std::string& code);
    void OnSnapped();
    engine::Routine OpenSectionAfterLayout();
    void OpenSection(EStoreSection section);
    void UpdateTabsActivity(EStoreSection section);

    engine::Ref<StoreContentAdapter> adapter;
    std::vector<engine::Ref<StoreTabButton>> tabButtons;

    // The section last asked for or found in view; None before the first opening and after Hide,
    // so that the next request differs from it.
    EStoreSection _current = EStoreSection::None;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
