#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/screens/BaseView.h"
#include "store/campaigns/ICampaignView.h"

namespace Tessaro {

// Base of the campaign popups. The clock and the title picture may be null.
class CampaignView : public BaseView, public ICampaignView {
public:
    void SetController(engine::Ref<ICampaignController> controller) override { _controller = std::move(controller); }
    void SetRemainingTime(std::int64_t seconds) override;
    void SetLanguage(const std::string& langCode) override;
    void Describe(engine::Fields& fields) override;

protected:
    void Purchase(std::shared_ptr<ProductItem> product);

private:
    engine::Ref<engine::Text> hourText, minText, secondText;
    engine::Ref<engine::Image> title;
    engine::SpritePtr titleTr, titleEn;
    engine::Ref<ICampaignController> _controller;
};

}    // namespace Tessaro
