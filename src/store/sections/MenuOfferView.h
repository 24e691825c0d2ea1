/*
 * Joins the common screen base to the offer contract, and leaves the look of the package to
 * OfferButton.
 */
#pragma once
#include "shell/screens/BaseView.h"
#include "store/sections/IOfferView.h"
#include "store/sections/OfferButton.h"

namespace Tessaro {

// Visible from its creation until it is disposed.
class MenuOfferView : public BaseView, public IOfferView {
public:
    // Show and Hide are required by the interface but do nothing, so calling them doesn't change
    // the popup.
    void Show() override {}
    void Hide() override {}
    void SetProduct(const std::shared_ptr<ProductItem>& product) override;
    void SetTitleAndDescription(const std::string& title, const std::string& description) override;

    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<OfferButton> offerButton;
    engine::Ref<engine::Text> titleText, descriptionText;

    engine::Subscription _onClick;
};

}    // namespace Tessaro
