/*
 * Puts a package and its texts on screen, and forwards closing and the click on the offer to the
 * listener.
 */
#include "store/sections/MenuOfferView.h"

namespace Tessaro {

void MenuOfferView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("offerButton", offerButton);
    fields.Link("titleText", titleText);
    fields.Link("descriptionText", descriptionText);
    fields.Operation("OnClosePressed", _listener, &IOfferListener::OnClosePressed);
}

void MenuOfferView::SetProduct(const std::shared_ptr<ProductItem>& product) {
    offerButton->Fill(product);
    // The callback holds the product itself, so a later SetProduct has to replace this
    // subscription to change what is bought.
    _onClick = offerButton->AddOnClickListener([this, product] {
        if (_listener) _listener->OnBuyItemButtonClicked(product);
    });
}

void MenuOfferView::SetTitleAndDescription(const std::string& title, const std::string& description) {
    titleText->SetText(title);
    descriptionText->SetText(description);
}

}    // namespace Tessaro
