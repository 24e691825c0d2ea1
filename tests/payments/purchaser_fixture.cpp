#include "tests/payments/purchaser_fixture.h"

#include "core_runtime/net/WebClientNoOp.h"
#include "engine/async/main_thread.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/storage/preferences.h"

namespace tests {

PurchaserTest::PurchaserTest() {
    using namespace Vantor::Orvik::Services::Common;
    client = std::make_shared<ServiceClient>(std::make_shared<Vantor::Core::Net::WebClientNoOp>(),
                                             std::make_shared<ServicesSettings>());
    SignIn();
    catalog->Add("chips");
    catalog->Add("diamonds");
    Kill();
}

PurchaserTest::~PurchaserTest() {
    purchaser.reset();
    InAppPurchaser::OverrideStore.reset();
    engine::mainThread.DropPosted();
}

void PurchaserTest::SignIn() {
    using namespace Vantor::Orvik::Services::Common;
    const auto session = std::make_shared<ServiceSession>("", Kesh(7), NoSnid(), Snuid("ada"));
    session->SetToken("session token", engine::DateTime::Max());
    session->SetPlayerId(Pid(7));
    client->SetSession(session);
}

void PurchaserTest::UseStore(Store kind) {
    struct Chosen : InAppPurchaseSettings {
        explicit Chosen(Vantor::Payments::IAP::Store kind) : InAppPurchaseSettings(Builder()), kind(kind) {}
        Vantor::Payments::IAP::Store DetermineStore() const override { return kind; }
        const Vantor::Payments::IAP::Store kind;
    };
    settings = std::make_shared<Chosen>(kind);
}

PurchaserParts PurchaserTest::Parts() const {
    return {.CatalogService = catalog,
            .PurchaseService = server,
            .TrackService = track,
            .Settings = settings,
            .CatalogSerializer = std::make_shared<FileCatalogSerializer>(settings->CachedCatalogFilePath),
            .Preferences = preferences,
            .ServiceClient = client};
}

void PurchaserTest::Start() {
    purchaser = InAppPurchaser::CreateWithCatalogFromFile(Parts());
    Listen();
    Wait(0.5);
}

void PurchaserTest::Listen() {
    const auto note = [this](auto& event, const std::string& name) {
        subscriptions.Add(event, [this, name](const auto& args) {
            events.push_back(name + " " + args.ProductId);
            logTexts.push_back(args.ToString());
        });
    };
    note(purchaser->PurchaseCompleted, "completed");
    note(purchaser->PurchaseCancelled, "cancelled");
    note(purchaser->PurchasePending, "undecided");
    note(purchaser->PurchasePendingApprovalOccurred, "unpaid");
    note(purchaser->PurchaseWarningOccurred, "warning");
    subscriptions.Add(purchaser->PurchaseFailed, [this](const PurchaseFailedEventArgs& args) {
        events.push_back(
            engine::Format("{0} {1}: {2}", static_cast<int>(args.Error), args.ProductId, args.ErrorMessage));
        logTexts.push_back(args.ToString());
    });
    subscriptions.Add(purchaser->PurchaseRestored, [this](const PurchaseRestoredEventArgs& args) {
        events.push_back(args.Restored ? "restored" : "not restored");
        for (const auto& purchase : args.RestoredProductIds.value_or(std::vector<PurchaseRestored>()))
            events.back() += " " + purchase.ProductId;
    });
    subscriptions.Add(purchaser->PurchaseCompleted, [this](const PurchaseCompleteEventArgs& args) {
        completions.push_back(args);
        if (finishes) engine::ReportIfFails(purchaser->FinishTransaction(args.TransactionId));
    });
}

void PurchaserTest::Kill() {
    subscriptions.Clear();
    purchaser.reset();
    engine::mainThread.DropPosted();
    engine::preferences.Reload();
    store.emplace(standin::GooglePlay::FileOfProfile());
}

engine::Task<PlainResult> PurchaserTest::Buy(const std::string& productId) {
    return purchaser->Purchase(
        std::make_shared<PurchaseRequest>(productId, engine::ValueMap{{"buyer", server->player}}));
}

void PurchaserTest::BuyWith(Outcome outcome) {
    store->Script(outcome);
    engine::ReportIfFails(Buy());
    Wait(0.5);
}

std::string PurchaserTest::BuyAndCopyAnswer() {
    engine::ReportIfFails(Buy());
    return standin::GooglePlay::AnswerFor(store->Held().at(0));
}

void PurchaserTest::WaitThroughRetries(int tries) {
    Wait(0.5);
    for (int i = 0; i < tries; ++i) {
        Step(settings->TransactionMaxRetryDelay.TotalSeconds());
        Wait(0.2);
    }
}

Lines PurchaserTest::Heard() {
    Wait(1);
    return std::exchange(events, {});
}

std::vector<PassthroughData> PurchaserTest::Records() const {
    return purchaser->GetPassthroughDataRepository().SelectMany([](const auto&, const auto&) { return true; });
}

Lines PurchaserTest::Counted(const std::string& event, const std::vector<const char*>& keys) const {
    Lines counts;
    for (const auto& tracked : track->events) {
        if (tracked.name != "count.iap_" + event) continue;
        Lines values;
        for (const char* key : keys) values.push_back(tracked[key]);
        counts.push_back(engine::Join(values, "/"));
    }
    return counts;
}

}    // namespace tests
