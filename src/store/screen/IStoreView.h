#pragma once
#include <memory>
#include <string>
#include <vector>

#include "shell/screens/IListenedView.h"
#include "store/models/StoreData.h"

namespace Tessaro {

struct IStoreListener {
    virtual ~IStoreListener() = default;
    virtual void OnBackButtonPressed() = 0;
    virtual void OnPartnerCodeSubmitted(EStoreSection section, const std::string& code) = 0;
    virtual void OnBuyItemButtonClicked(const std::shared_ptr<ProductItem>& item) = 0;
    virtual void OnTapJoyButtonClicked(PlacementType placement) = 0;
    virtual void OnStoreTabChanged(EStoreSection section) = 0;
};

// The store screen, and the panel at the table.
struct IStoreView : IListenedView<IStoreListener> {
    virtual void SetSectionActive(EStoreSection section) = 0;
    virtual void SetPartnerStatus(EStoreSection section, bool active) = 0;
    virtual void SetProducts(const std::vector<StoreContentModel>& pages) = 0;
};

}    // namespace Tessaro
