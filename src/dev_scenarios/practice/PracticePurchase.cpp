#include "dev_scenarios/practice/PracticePurchase.h"

#include <algorithm>
#include <vector>

#include "dev_scenarios/Observer.h"
#include "engine/input/input.h"
#include "engine/scene/component.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/Util.h"
#include "standin/backend/products.h"
#include "store/models/ProductsData.h"

namespace dev_scenarios {

namespace {

class PracticePurchase : public engine::Component {
public:
    explicit PracticePurchase(standin::GooglePlay& store) : _store(store) {}

    void OnCreated() override {
        Offer("Sheet/Cancel", Outcome::Cancelled);
        Offer("Sheet/Buy", Outcome::Bought);
    }

    // After the game has ignored the back key behind its loading overlay: on a phone it would never get the key.
    void OnLateUpdate(float) override {
        if (engine::input.WasPressed(engine::Key::Escape)) Close(Outcome::Cancelled);
    }

private:
    using Outcome = standin::GooglePlay::Outcome;

    void Offer(const char* button, Outcome outcome) {
        auto& pressed = *GetNode().Find(button)->Get<Tessaro::UiButton>();
        _subscriptions.Add(pressed.AddOnClickListener([this, outcome] { Close(outcome); }));
    }

    void Close(Outcome outcome) {
        if (GetNode().IsDestroyed()) return;    // a second press in the same frame
        GetNode().Destroy();
        _store.Decide(outcome);
    }

    standin::GooglePlay& _store;
    engine::Subscriptions _subscriptions;
};

// The client knows what is in a package today: a campaign may have put more into it.
std::int64_t AmountOf(const standin::Product& sold) {
    const auto* client = engine::scenes.First<Observer>();
    const auto offered = client ? client->Get<Tessaro::ProductsData>()->Find(sold.id).Item : nullptr;
    return offered ? offered->AmountAsLong() : sold.amount;
}

// In the player's language, as a phone's store has it.
std::string TitleOf(const standin::GooglePlay::Product& product) {
    const auto& catalogue = standin::AllProducts();
    const auto sold = std::ranges::find(catalogue, product.id, &standin::Product::id);
    if (sold == catalogue.end()) return product.title;
    switch (sold->shelf) {
        case standin::Shelf::Wheels: return Tessaro::Util::Localized("practice_purchase_wheel", sold->amount + 1);
        case standin::Shelf::Diamonds: return Tessaro::Util::Localized("practice_purchase_diamonds", AmountOf(*sold));
        default: return Tessaro::Util::Localized("practice_purchase_chips", AmountOf(*sold));
    }
}

}    // namespace

void AskOnPracticeSheet(standin::GooglePlay& store) {
    store.ask = [&store](const standin::GooglePlay::Product& product) {
        const auto sheet = engine::LoadView("PracticePurchase");
        sheet->KeepAcrossScenes();
        sheet->Find("Sheet/Product/Title")->Get<engine::Text>()->SetText(TitleOf(product));
        sheet->Find("Sheet/Product/Price")->Get<engine::Text>()->SetText(product.Price());
        sheet->Add<PracticePurchase>(store);
        Tessaro::GiveTimeToLook(*sheet);    // the second half of a double press on a package would buy it
    };
}

}    // namespace dev_scenarios
