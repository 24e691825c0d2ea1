#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"
#include "store/models/ProductsData.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

struct TimeData;

// An offer of chip packages, and where its current activation stands.
class CampaignModel : public IClearable {
public:
    bool PopupShown = false;
    std::optional<std::string> Source;    // in place of the kingdom of its analytics events

    void Clear() override;
    virtual bool IsCampaignActive() const { return _isCampaignActive; }
    void SetIsCampaignActive(bool value) { _isCampaignActive = value; }
    virtual std::string Key() const { return {}; }    // of its countdown
    virtual int Priority() const { return 0; }
    virtual std::string UniqueId() const { return _uniqueId; }    // joins the analytics events of one activation
    void SetUniqueId(std::string value) { _uniqueId = std::move(value); }

private:
    bool _isCampaignActive = false;
    std::string _uniqueId;
};

// Three of the store's packages, for as long as the catalogue marks them.
class SubPackageCampaignModel : public CampaignModel {
public:
    std::string PopupUrl;
    ProductsData::Products Products;
    bool IsAbTest = false;

    void Clear() override;
    bool IsCampaignActive() const override { return !PopupUrl.empty() || !Products.empty(); }
    int Priority() const override;
    std::string UniqueId() const override;    // year and week: "2024-9"
};

// A campaign that ends with a countdown.
class TimedCampaignModel : public CampaignModel {
public:
    engine::Event<std::int64_t> OnTickAction;    // with the seconds left
    engine::Event<> OnFinishAction;
    std::shared_ptr<TimeData> Time;

    void Clear() override;
    virtual void OnTick(std::int64_t remaining) { OnTickAction.Raise(remaining); }
    void OnFinish() { OnFinishAction.Raise(); }

protected:
    void Activate(std::int64_t countdown, std::shared_ptr<TimeData> time);
};

// For players short of chips. Its countdown starts with its popup.
class ChipOfferCampaignModel : public TimedCampaignModel {
public:
    static constexpr std::int64_t Countdown = 180;

    ProductsData::Products Products;
    std::int64_t Threshold = 0;    // in chips
    bool IsAbTest = false;

    void Initialize(ProductsData::Products products, std::int64_t threshold, std::shared_ptr<TimeData> time);
    void Clear() override;
    std::string Key() const override;
    int Priority() const override;
};

// A campaign whose length and group the backend sets.
class ScheduledCampaignModel : public TimedCampaignModel {
public:
    ProductsData::Products Product;
    std::int64_t Countdown = 0;    // in seconds
    int Group = 0;

    virtual void Initialize(ProductsData::Products products, std::int64_t countdown, std::shared_ptr<TimeData> time,
                            int group);
    // When the backend lists the same offer again, with its whole length or the seconds that are left: true, as one
    // that is over begins anew only with another length.
    bool GoesOn(std::int64_t countdown);
    void Clear() override;
};

class AutoCampaignModel : public ScheduledCampaignModel {
public:
    std::int64_t Tick = 0;    // the seconds left
    int AbType = 0;

    void Initialize(ProductsData::Products products, std::int64_t countdown, std::shared_ptr<TimeData> time,
                    int group) override;
    void OnTick(std::int64_t remaining) override;
    std::string Key() const override;
    int Priority() const override;
};

class CheapestCampaignModel : public ScheduledCampaignModel {
public:
    std::string Key() const override;
    int Priority() const override;
};

// The offer at the table.
class InGameCampaignModel : public CampaignModel {
public:
    std::shared_ptr<Tessaro::ProductItem> ProductItem;
    bool IsTimerStarted = false;

    void StartTimer(std::int64_t remaining);
};

}    // namespace Tessaro
