/*
 * Contract between an offer popup and the code that drives it: a package and its texts go in, and
 * closing or buying comes back through the listener, together with the product bought.
 */
#pragma once
#include <memory>
#include <string>

#include "shell/screens/IListenedView.h"

namespace Tessaro {

struct ProductItem;

struct IOfferListener {
    virtual ~IOfferListener() = default;
    virtual void OnClosePressed() = 0;
    virtual void OnBuyItemButtonClicked(const std::shared_ptr<ProductItem>& product) = 0;
};

// A popup that offers one package.
struct IOfferView : IListenedView<IOfferListener> {
    virtual void SetProduct(const std::shared_ptr<ProductItem>& product) = 0;
    virtual void SetTitleAndDescription(const std::string& title, const std::string& description) = 0;
};

}    // namespace Tessaro
