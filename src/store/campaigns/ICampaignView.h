#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/node.h"
#include "shell/screens/IListenedView.h"
#include "shell/screens/IView.h"
#include "store/campaigns/ICampaignController.h"
#include "store/models/ProductsData.h"

namespace Tessaro {

struct ICampaignView : virtual IView {
    virtual void SetController(engine::Ref<ICampaignController> controller) = 0;
    virtual void SetProducts(const ProductsData::Products& products) = 0;
    virtual void SetRemainingTime(std::int64_t seconds) = 0;
    virtual void SetLanguage(const std::string& langCode) = 0;
};

struct IAutoCampaignView {
    virtual void SetGroup(int group) = 0;

protected:
    ~IAutoCampaignView() = default;
};

struct ISubPackageCampaignView {
    virtual void SetDescription(const std::string& text) = 0;

protected:
    ~ISubPackageCampaignView() = default;
};

struct IInGameCampaignListener {
    virtual ~IInGameCampaignListener() = default;
    virtual void OnPurchaseButtonClicked() = 0;
    virtual void OnExpandClicked() = 0;
    virtual void OnCollapseClicked() = 0;
};

struct IInGameCampaignView : IListenedView<IInGameCampaignListener> {
    virtual void SetProduct(const ProductItem& product) = 0;
    virtual void SetRemainingTime(std::int64_t seconds) = 0;
    virtual bool Collapse(bool animated) = 0;    // false if it was collapsed before
    virtual void Expand(bool animated) = 0;
};

}    // namespace Tessaro
