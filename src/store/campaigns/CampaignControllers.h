#pragma once
#include "store/campaigns/CampaignController.h"

namespace Tessaro {

// Three packages for a player short of chips.
class ChipOfferCampaignController : public CampaignController {
public:
    ChipOfferCampaignController(IServiceLocator& locator, IContext* context);
    bool CanShow() const override;

private:
    const ProductsData::Products& Products() const override { return _offer->Products; }
    void ReadExperiment() override;
    ViewName ChooseView() const override;
    void FillView(ICampaignView& view) override;

    const std::shared_ptr<ChipOfferCampaignModel> _offer;
};

// One package that the backend chose for the player's group.
class AutoCampaignController : public CampaignController {
public:
    AutoCampaignController(IServiceLocator& locator, IContext* context);
    bool CanShow() const override { return HasOffer() && _offer->Countdown > 0 && !_offer->PopupShown; }

private:
    const ProductsData::Products& Products() const override { return _offer->Product; }
    void ReadExperiment() override;
    ViewName ChooseView() const override;
    void FillView(ICampaignView& view) override;

    const std::shared_ptr<AutoCampaignModel> _offer;
};

// Three of the store's packages, which hold more than usual.
class SubPackageCampaignController : public CampaignController {
public:
    SubPackageCampaignController(IServiceLocator& locator, IContext* context);
    bool CanShow() const override { return HasOffer(); }

private:
    const ProductsData::Products& Products() const override { return _offer->Products; }
    void ReadExperiment() override;
    ViewName ChooseView() const override;
    void FillView(ICampaignView& view) override;

    const std::shared_ptr<SubPackageCampaignModel> _offer;
};

// One almost free package.
class CheapestCampaignController : public CampaignController {
public:
    CheapestCampaignController(IServiceLocator& locator, IContext* context);
    bool CanShow() const override { return HasOffer() && _offer->Countdown > 0 && !_offer->PopupShown; }

private:
    const ProductsData::Products& Products() const override { return _offer->Product; }
    ViewName ChooseView() const override { return ViewName::CheapestCampaign; }

    const std::shared_ptr<CheapestCampaignModel> _offer;
};

}    // namespace Tessaro
