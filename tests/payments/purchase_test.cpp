/*
 * Follows purchases through a scripted store and server and checks that what was paid for reaches
 * its buyer, and nobody else, across restarts, changes of player and failed validations. A
 * purchase first writes a record with the buyer's data, then calls the store, has the answer
 * validated by the server and announces the completion; finishing it consumes the product and
 * drops the record. Several tests cut this path at one point. Kill() followed by a new purchaser
 * plays a restart, and Heard() returns the events since it was last read.
 */
#include <filesystem>
#include <set>

#include "app/startup/Views.h"
#include "dev_scenarios/practice/PracticePurchase.h"
#include "engine/async/main_thread.h"
#include "engine/base/bytes.h"
#include "engine/base/clock.h"
#include "engine/base/culture.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"
#include "tests/payments/purchaser_fixture.h"
#include "tests/support/flushes.h"

namespace tests {

using testing::AllOf, testing::Contains, testing::Each, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty,
    testing::Not, testing::SizeIs, testing::StartsWith;
using Refusal = CreateTransactionError;

TEST_F(PurchaserTest, APurchaseIsValidatedCompletedAndConsumed) {
    // The price is in millionths: 1'799'990'000 becomes 1799.99, shown in the Turkish form with a
    // point for thousands and a comma for decimals.
    store->SetProduct({"chips", "400.000 çip", 1'799'990'000});
    settings->GameVersion = "42";
    Start();
    const auto item = purchaser->FindByProductId("chips");
    EXPECT_EQ(purchaser->PurchasableItemsStatus(), PurchasableItemsStatus::Successful);
    EXPECT_EQ(item->DisplayPrice, "₺1.799,99");
    EXPECT_EQ(item->PriceAmount.ToText(), "1799.99");
    EXPECT_EQ(item->Currency, "TRY");

    const auto request = std::make_shared<PurchaseRequest>("chips", engine::ValueMap{{"buyer", "Ada"}});
    const auto handedOver = purchaser->Purchase(request);
    EXPECT_THAT(store->Calls().back().arguments,
                ElementsAre(R"({"product_id":"chips","request_id":")" + request->RequestId + "\"}", "inapp", ""));
    EXPECT_THAT(Records(), SizeIs(1));
    // Read while the store still holds the purchase; once it is consumed there is nothing left to
    // read the id from.
    const std::string orderId = store->Held().at(0).ids.orderId;

    EXPECT_THAT(Heard(), ElementsAre("completed chips"));
    EXPECT_TRUE(Succeeded(handedOver));
    EXPECT_EQ(completions[0].TransactionId, orderId);
    EXPECT_EQ(completions[0].Date, "2026-01-01T12:00:00Z");
    EXPECT_EQ(completions[0].PurchaseRequestInfo->RequestId, request->RequestId);
    EXPECT_EQ(completions[0].PurchaseRequestInfo->PurchasableItem, item);
    EXPECT_THAT(server->credited, ElementsAre(testing::Pair(orderId, "Ada")));
    EXPECT_THAT(store->Held(), IsEmpty());
    EXPECT_THAT(Records(), IsEmpty());
    EXPECT_EQ(purchaser->GetDiagnosticInfo().ToString(),
              "ActiveStoreName: google_play, IsActiveStoreMobile: True, IsStoreInitialized: True, PendingSave: 0, "
              "PendingComplete: 0");

    // ElementsAre fixes order and number, so an event that is missing, doubled or moved fails the
    // test.
    EXPECT_THAT(Counted("purchase", {"phylum", "genus"}),
                ElementsAre("initiated/(absent)", "initiated_detail/(absent)", "initialize_purchase/(absent)",
                            "store_purchase_started/u-" + engine::Sha1("7"), "purchase_callback/(absent)",
                            "completed/" + orderId, "complete_queued/" + orderId));
    EXPECT_THAT(Counted("finish_purchase", {"kingdom", "phylum", "family"}),
                ElementsAre("finishPurchase/initiated/" + purchaser->SessionId(), "finishPurchase/completed/"));
    EXPECT_THAT(Counted("save_transaction", {"phylum", "class", "milestone"}),
                ElementsAre("validation_started/chips/" + request->RequestId,
                            "validation_success/chips/" + request->RequestId));
}

TEST_F(PurchaserTest, TheStoreIsToldOnceTheBuyerIsOnTheDisk) {
    Start();
    Lines steps;
    // Flushes on other threads are left out, since their place among the steps is not fixed.
    const auto onFlush = OnFlush.Subscribe([&](const Flush& flush) {
        if (engine::mainThread.IsCurrent()) steps.push_back(flush.path);
    });
    const auto onCall = store->Called.Subscribe([&](const auto& call) { steps.push_back(call.method); });
    engine::ReportIfFails(Buy());
    const std::string profile = engine::files::DataDirectory();
    // The file's contents are flushed first, then the directory that lists it, and only then is
    // the store called. In another order a crash could leave a payment without a record of its
    // buyer.
    EXPECT_THAT(steps, ElementsAre(StartsWith(profile + "/preferences"), profile, "purchase"));
}

// --- the end of the process

// A step is each frame, write of the records, call of the store, validation and announcement. The files and what the
// server knows are copied at one step, and the next run begins with that copy. There another player presses the same
// button before the store is up.
TEST_F(PurchaserTest, TheProcessMayEndAfterAnyStepOfAPurchase) {
    namespace fs = std::filesystem;
    const fs::path profile = engine::files::DataDirectory(), copy = folder / "copy";
    // What the outside world knows of the purchase in this run. The second object keeps these
    // facts as they stood when the files were copied.
    struct Past {
        bool isPaid = false;
        std::map<std::string, std::string> credited;
        std::set<std::string> announcedTo;
    } now, atTheEnd;
    const auto startAs = [&](const std::string& player) {
        Kill();
        server->player = player;
        purchaser = InAppPurchaser::CreateWithCatalogFromFile(Parts());
        subscriptions.Add(purchaser->PurchaseCompleted, [&](const auto&) { now.announcedTo.insert(server->player); });
    };

    const auto buyerOf = [](const PassthroughData& record) { return Read::Text(record.Metadata, "buyer"); };

    constexpr int framesOfAPurchase = 5;
    int steps = 0, last = 0;
    // Acts only at the step whose number is last and lets the purchase run on. Nothing is stopped
    // here: putting the copy back later has the effect of an end at this step.
    const auto step = [&] {
        if (++steps != last) return;
        while (!engine::files::FinishFlushes()) {}    // which remove files
        fs::copy(profile, copy, fs::copy_options::recursive);
        atTheEnd = {now.isPaid, server->credited, now.announcedTo};
    };
    // Each round moves the cut one step later. A round whose purchase has fewer steps than last
    // has made no copy and ends the loop: with 13 steps, rounds 1 to 13 test a restart and round
    // 14 stops.
    for (;;) {
        SCOPED_TRACE(++last);
        now = {};
        server->credited.clear();
        startAs("Ada");
        subscriptions.Add(purchaser->PurchaseCompleted, [&](const auto&) { step(); });
        Listen();
        Wait(0.5);

        steps = 0;
        preferences->onSave = server->onValidation = step;
        // The payment is noted before the step, so that a copy made at this very call includes it.
        // It stays true afterwards, though consuming empties what the store holds.
        subscriptions.Add(store->Called, [&](const auto&) { now.isPaid |= !store->Held().empty(), step(); });
        engine::ReportIfFails(Buy());
        for (int frame = 0; frame < framesOfAPurchase; ++frame) Step(FrameTime), step();
        ASSERT_THAT(Records(), IsEmpty()) << "the purchase is whole within these frames";
        preferences->onSave = server->onValidation = nullptr;
        subscriptions.Clear();
        if (steps < last) break;

        // The old directory has to go first, because renaming onto a filled one fails. The rename
        // also frees the copy's path for the next round.
        engine::files::DeleteDirectory(profile, /*recursive=*/true);
        fs::rename(copy, profile);
        now = atTheEnd;
        server->credited = now.credited;
        Kill();
        // Read before the recovery runs, since they must end with the store holding nothing.
        const bool wasHeld = !store->Held().empty();
        startAs("Bora");
        Listen();
        // Bora's own purchase is cancelled, so a credit or announcement in Bora's name could only
        // come from Ada's payment.
        store->Script(Outcome::Cancelled);
        engine::ReportIfFails(Buy());
        Wait(2);
        startAs("Ada");
        Listen();
        Wait(1);
        // isPaid counts as 0 or 1: a paid purchase gives one credited order, Ada's, and an unpaid
        // one gives none. The set holds each player once, so announcing to Ada again after a
        // restart is allowed.
        EXPECT_THAT(server->credited, AllOf(SizeIs(now.isPaid), Each(testing::Pair(testing::_, "Ada"))));
        EXPECT_THAT(now.announcedTo, AllOf(SizeIs(now.isPaid), Each(std::string("Ada"))));
        EXPECT_THAT(store->Held(), IsEmpty());
        if (wasHeld) { EXPECT_THAT(Records(), Each(testing::ResultOf(buyerOf, "Bora"))) << "who was refused"; }

        // Where the store has nothing to say, before paying and after consuming, the record has to expire.
        engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(31));
        startAs("Ada");
        Wait(0.5), Step(15), Step(0);
        EXPECT_THAT(Records(), IsEmpty());
    }
    // That is 3 + 2 + 2 + 1 steps and the 5 frames.
    EXPECT_GE(steps, 13) << "three writes, two calls, two of the validation, the announcement and the frames";
}

TEST_F(PurchaserTest, APaidPurchaseKeepsItsBuyerBeyondTheRequestsExpiry) {
    Start();
    // The store has taken the payment but the validation fails, so the record stands for something
    // paid. The 31 days that clear a leftover record in the test above leave this one in place,
    // and Bora is not credited.
    server->refusal = Refusal::NetworkFailure;
    BuyWith(Outcome::Bought);
    Kill();
    server->refusal.reset();
    server->player = "Bora";
    engine::clock.SetUtcNow(engine::clock.UtcNow() + engine::TimeSpan::FromDays(31));
    Start();
    WaitThroughRetries(1);
    EXPECT_THAT(Records(), SizeIs(1));
    EXPECT_THAT(server->credited, IsEmpty());
}

TEST_F(PurchaserTest, APendingPurchaseKeepsItsBuyerWhenItGetsItsOrderId) {
    Start();
    const std::string paid = BuyAndCopyAnswer();
    // Without this the real answer would arrive as well. The altered one says pending, state 2
    // instead of 1, and has its order id under another key, so the purchase is known by its
    // request alone.
    engine::mainThread.DropPosted();    // the store's own answer
    const std::string pending = engine::Replace(paid, R"("INAPP_PURCHASE_STATE":1)", R"("INAPP_PURCHASE_STATE":2)");
    store->Send(Channel::Purchase, engine::Replace(pending, "orderId", "unread"));
    ASSERT_THAT(Heard(), ElementsAre("unpaid chips"));

    // Bora starts first and must neither be credited nor use up the record. Ada's start then
    // completes the purchase and clears it.
    for (const char* player : {"Bora", "Ada"}) {
        Kill();
        server->player = player;
        Start();
    }
    EXPECT_THAT(server->credited, ElementsAre(testing::Pair(testing::_, "Ada")));
    EXPECT_THAT(Records(), IsEmpty());
}

// --- completing and finishing

TEST_F(PurchaserTest, ACompletionWaitsForASubscriberAndIsRepeatedUntilItIsFinished) {
    // The listener will leave transactions unfinished, and after Clear() nobody listens at all, so
    // the completion has to wait.
    finishes = false;
    Start();
    subscriptions.Clear();
    engine::ReportIfFails(Buy());
    Wait(10);    // beyond the last try
    Listen();
    EXPECT_THAT(Heard(), ElementsAre("completed chips"));
    engine::ReportIfFails(Buy("diamonds"));
    // chips is announced again beside diamonds because it is not finished yet.
    EXPECT_THAT(Heard(), ElementsAre("completed chips", "completed diamonds"));

    const std::string id = completions[0].TransactionId;
    const auto finish = [&] {
        const auto finished = purchaser->FinishTransaction(id);
        WaitUntil([&] { return finished.IsDone(); });
        return Succeeded(finished) ? "finished" : FailureMessage(finished);
    };
    // A finish that fails for want of a connection keeps the transaction pending, so the same id
    // can be tried again. After a success the id is gone, and one more try is refused as not
    // valid.
    store->SetConnected(false);
    EXPECT_EQ(finish(), "FinishPurchase failed for transaction_id=" + id + ". ErrorCode = 10011");
    store->SetConnected(true);
    EXPECT_EQ(finish(), "finished");
    EXPECT_EQ(finish(), "Unable to FinishTransaction because it is not valid. TransactionId=" + id);
    EXPECT_THAT(purchaser->GetPendingCompletion(), ElementsAre(testing::Key(completions.back().TransactionId)));
    EXPECT_THAT(Counted("native_plugin_android", {"class"}), ElementsAre("disconnected", "Reconnected"));
}

TEST_F(PurchaserTest, TheProductsTypeDecidesHowItIsConsumed) {
    catalog->Add("club").Subscription = true;
    catalog->Add("theme").Type = "durable";
    Start();
    // The subscription is bought last so that the store's last call belongs to it. Both purchases
    // complete and lose their records, but only one consumeAsync is made for the two.
    engine::ReportIfFails(Buy("theme"));
    engine::ReportIfFails(Buy("club"));
    EXPECT_THAT(Heard(), ElementsAre("completed theme", "completed club"));
    EXPECT_EQ(store->Count("consumeAsync"), 1);
    EXPECT_THAT(store->Calls().back().arguments[0], HasSubstr(R"("itemType":"subs")"));
    EXPECT_THAT(Records(), IsEmpty());
}

TEST_F(PurchaserTest, NoReceiptSignatureOrTokenIsLoggedCountedOrStored) {
    settings->TransactionMaxRetries = 0;
    Start();
    server->refusal = Refusal::Pending;
    const std::string answer = BuyAndCopyAnswer();
    // Sends the same answer again with a bad result code, so that its token and signature also
    // pass through the code that reports errors.
    store->Send(Channel::Purchase, engine::Replace(answer, R"("RESULT_CODE":-1)", R"("RESULT_CODE":1)"));
    EXPECT_THAT(Heard(), AllOf(Contains(HasSubstr("invalid result code. ResultCode=1, response=\"callbackId\"")),
                               Contains(StartsWith("-6000"))));

    Lines texts = logTexts;
    texts.push_back(server->validations.at(0).ToString());
    for (const auto& event : track->events) texts.push_back(ToJson(event.data));
    while (!engine::files::FinishFlushes()) {}    // which remove files
    for (const auto& entry : std::filesystem::recursive_directory_iterator(engine::files::DataDirectory())) {
        // Directories are checked as well as files: group and others may have no permission bit at
        // all.
        EXPECT_EQ(entry.status().permissions() & ~std::filesystem::perms::owner_all, std::filesystem::perms::none)
            << entry.path();
        if (entry.is_regular_file()) texts.push_back(engine::files::ReadText(entry.path()));
    }
    // Taken from the validation, since the server is the one place where both values have to
    // arrive.
    const auto& secrets = *server->validations[0].Purchase->GooglePlay;
    EXPECT_THAT(texts, Each(AllOf(Not(HasSubstr(secrets.PurchaseToken)), Not(HasSubstr(secrets.Signature)))));
}

TEST_F(PurchaserTest, APersonDecidesOnThePracticeSheet) {
    RegisterViews();
    store->SetProduct({"chips", "400.000 çip", 149'990'000});
    // From here the person's key or button decides the outcome instead of a script.
    dev_scenarios::AskOnPracticeSheet(*store);
    Start();
    engine::ReportIfFails(Buy());
    PressKey(engine::Key::Escape);
    EXPECT_THAT(Heard(), ElementsAre("cancelled chips"));
    const struct {
        const char *button, *event, *language, *price;
    } cases[] = {{"Cancel", "cancelled chips", "en", "₺149.99"}, {"Buy", "completed chips", "tr", "₺149,99"}};
    // The language is set before the sheet opens and changes only the price: 149'990'000
    // millionths read ₺149.99 in English and ₺149,99 in Turkish. The first press comes right after
    // the opening and must do nothing; the second one decides and closes the sheet.
    for (const auto& [button, event, language, price] : cases) {
        engine::Culture::SetCurrent(engine::Culture::Get(language));
        engine::ReportIfFails(Buy());
        Press(button);
        EXPECT_THAT(Heard(), IsEmpty()) << "it was the second half of a double press on the package";
        EXPECT_EQ(TextOf("Product/Title") + " " + TextOf("Product/Price"), std::string("400.000 çip ") + price);
        Press(button);
        EXPECT_THAT(Heard(), ElementsAre(event));
        EXPECT_FALSE(Find("PracticePurchase"));
    }
}

}    // namespace tests
