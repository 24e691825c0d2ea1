#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "tests/payments/purchaser_fixture.h"

namespace tests {

using testing::HasSubstr, testing::IsEmpty, testing::SizeIs, testing::StartsWith;
using Refusal = CreateTransactionError;

// What can go wrong with a purchase, and where it stands afterwards.
struct Mishap {
    const char* name;
    std::function<void(PurchaserTest&)> happen;
    Lines events;    // how each begins
    int credited, held, records;
};

static void PrintTo(const Mishap& mishap, std::ostream* out) { *out << mishap.name; }

static Lines Repeated(int times, const std::string& line, const std::string& last) {
    Lines lines(times, line);
    lines.push_back(last);
    return lines;
}

static const Mishap mishaps[] = {
    {"Cancelled", [](auto& t) { t.BuyWith(Outcome::Cancelled); }, {"cancelled chips"}, 0, 0, 0},
    {"StoreError",
     [](auto& t) { t.BuyWith(Outcome::Error); },
     {"-5000 chips: GooglePlay reported an error. ResponseCode=6. request_id=null, code=google_play_purchase_failure"},
     0,
     0,
     1},
    {"StoreTooOld",
     [](auto& t) { t.BuyWith(Outcome::TooOld); },
     {"-8000 chips: GooglePlay version too low. ResponseCode=5."},
     0,
     0,
     1},
    {"StoreDisconnected",
     [](PurchaserTest& t) { t.store->SetConnected(false), engine::ReportIfFails(t.Buy()); },
     {"-5000 chips: NativeError=Google Billing service disconnected ResponseCode=10011"},
     0,
     0,
     1},
    {"PendingIsNotCredited", [](auto& t) { t.BuyWith(Outcome::Pending); }, {"unpaid chips"}, 0, 1, 1},
    {"PendingAndApproved",
     [](PurchaserTest& t) { t.BuyWith(Outcome::Pending), t.store->Approve("chips"); },
     {"unpaid chips", "completed chips"},
     1,
     0,
     0},
    {"PendingAndBoughtAgain",
     [](PurchaserTest& t) { t.BuyWith(Outcome::Pending), engine::ReportIfFails(t.Buy()); },
     {"unpaid chips", "-5000 chips: Item already owned", "unpaid chips"},
     0,
     1,
     2},
    {"AlreadyOwnedBringsThePaidOneBack",
     [](PurchaserTest& t) {
         t.server->answers.push_back(Finished(CreateTransactionResult(Refusal::InvalidTransaction)));
         t.BuyWith(Outcome::Bought);
         engine::ReportIfFails(t.Buy());
     },
     {"-4000 chips", "-5000 chips: Item already owned", "completed chips"},
     1,
     0,
     1},
    {"ForgedAnswer",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Pending);
         auto order = t.store->Held().at(0);
         order.isPaid = true;
         t.store->Send(Channel::Purchase, engine::Replace(standin::GooglePlay::AnswerFor(order), "paid.", "made."));
     },
     {"unpaid chips", "-4000 chips: Server receipt validation failed"},
     0,
     1,
     1},
    {"ServerDownForManyTries",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         engine::ReportIfFails(t.Buy());
         t.WaitThroughRetries(40);
         t.server->refusal.reset();
         t.WaitThroughRetries(1);
     },
     Repeated(41, "warning chips", "completed chips"), 1, 0, 0},
    {"ServerDownForGood",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         engine::ReportIfFails(t.Buy());
         t.WaitThroughRetries(105);
     },
     Repeated(101, "warning chips", "-6000 chips: Validate Transaction Retry Task was unsuccessful."), 0, 1, 1},
    {"ServerDownForGoodAndThePlayerComesBack",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         engine::ReportIfFails(t.Buy());
         t.WaitThroughRetries(105);
         t.server->refusal.reset();
         t.purchaser->OnResume();
     },
     [] {
         Lines lines = Repeated(101, "warning chips", "-6000 chips");
         lines.push_back("completed chips");
         return lines;
     }(),
     1, 0, 0},
    {"ServerUndecidedThenFaultyThenSignedOut",
     [](PurchaserTest& t) {
         using Answer = engine::Task<CreateTransactionResult>;
         t.server->answers = {Finished(CreateTransactionResult(Refusal::Pending)),
                              Answer::Failed(std::make_exception_ptr(std::runtime_error("broken"))),
                              Answer::Cancelled(), Finished(CreateTransactionResult(Refusal::NoUserAuth))};
         engine::ReportIfFails(t.Buy());
         t.WaitThroughRetries(4);
     },
     {"undecided chips", "warning chips", "warning chips", "completed chips"},
     1,
     0,
     0},
    {"ValidationDroppedWithoutAnAnswer",
     [](PurchaserTest& t) {
         t.server->answers.push_back(engine::TaskSource<CreateTransactionResult>().Task());
         const std::string answer = t.BuyAndCopyAnswer();
         t.Wait(0.5);
         t.store->Send(Channel::Purchase, answer);
     },
     {"completed chips"},
     1,
     0,
     0},
    {"AnswerComesTwice",
     [](PurchaserTest& t) {
         t.store->Send(Channel::Purchase, t.BuyAndCopyAnswer());
         t.Wait(0.5);
         EXPECT_THAT(t.server->validations, SizeIs(1));
     },
     {"completed chips"},
     1,
     0,
     0},
    {"AnswerComesAgainWhileItIsConsumed",
     [](PurchaserTest& t) {
         const std::string answer = t.BuyAndCopyAnswer();
         t.finishes = false;
         t.WaitUntil([&] { return !t.completions.empty(); });
         t.store->Send(Channel::Purchase, answer);
         engine::ReportIfFails(t.purchaser->FinishTransaction(t.completions[0].TransactionId));
         t.Wait(0.5);
         EXPECT_EQ(t.purchaser->GetDiagnosticInfo().PendingComplete, 0);
         EXPECT_THAT(t.server->validations, SizeIs(1)) << "it is credited already";
     },
     {"completed chips"},
     1,
     0,
     0},
    {"LateCopyIsNotTakenForTheNextPurchase",
     [](PurchaserTest& t) {
         const std::string answer = t.BuyAndCopyAnswer();
         t.Wait(0.5);
         t.BuyWith(Outcome::Silence);
         t.store->Send(Channel::Purchase, answer);
         t.store->Decide(Outcome::Cancelled);
     },
     {"completed chips", "cancelled chips"},
     1,
     0,
     0},
    {"UnreadableAnswersThenALateOne",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Silence);
         for (const char* answer : {"", "{\"status\":", "[]", R"({"no_transaction":true})",
                                    R"({"status":true,"RESULT_CODE":-1,"RESPONSE_CODE":0,"INAPP_PURCHASE_DATA":"{}"})"})
             t.store->Send(Channel::Purchase, answer);
         t.WaitThroughRetries(3);
         t.store->Decide(Outcome::Bought);
     },
     {"completed chips"},
     1,
     0,
     0},
    {"DroppedAnswerThenNone",
     [](PurchaserTest& t) {
         t.store->Script(Outcome::NoDialog);
         const auto dropped = t.Buy();
         t.store->Send(Channel::Purchase, R"({"no_transaction":true})");
         t.Wait(0.2);
         EXPECT_EQ(dropped.Status(), engine::TaskStatus::Cancelled);

         t.store->Script(Outcome::NoDialog);
         const auto silent = t.Buy();
         t.Wait(9);
         t.purchaser->OnResume();
         t.Wait(9);
         EXPECT_FALSE(silent.IsDone());
         t.Wait(3);
         EXPECT_EQ(silent.Status(), engine::TaskStatus::Cancelled);
         engine::ReportIfFails(t.Buy());
     },
     {"completed chips"},
     1,
     0,
     2},
    {"AnswerLostAndThePlayerComesBack",
     [](PurchaserTest& t) { t.BuyWith(Outcome::Unanswered), t.purchaser->OnResume(); },
     {"completed chips"},
     1,
     0,
     0},
    {"AnswerLostAndThePlayerComesBackLate",
     [](PurchaserTest& t) { t.BuyWith(Outcome::Unanswered), t.Wait(11), t.purchaser->OnResume(); },
     {"completed chips"},
     1,
     0,
     0},
    {"AnswerLostWithTheConnection",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Unanswered);
         t.store->SetConnected(false);
         t.Wait(11);
         t.store->SetConnected(true);
     },
     {"completed chips"},
     1,
     0,
     0},
    {"SilenceWhileTheLastOneIsUnverified",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         t.BuyWith(Outcome::Bought);
         t.store->Script(Outcome::NoDialog);
         const auto silent = t.Buy();
         t.Wait(5);
         t.purchaser->OnResume();
         t.Wait(9);
         EXPECT_FALSE(silent.IsDone());
         t.Wait(11);
         EXPECT_EQ(silent.Status(), engine::TaskStatus::Cancelled);
         t.server->refusal.reset();
         t.WaitThroughRetries(1);
     },
     {"warning chips", "completed chips"},
     1,
     0,
     1},
    {"SilenceWhileTheLastOneIsUnpaid",
     [](PurchaserTest& t) {
         const std::string unpaid =
             standin::GooglePlay::AnswerFor({{"order.1", "com.example.okey", "chips"}, 1, false});
         t.BuyWith(Outcome::NoDialog);
         t.store->Send(Channel::Purchase, unpaid);
         t.Wait(0.5);
         t.store->Script(Outcome::NoDialog);
         const auto silent = t.Buy();
         t.store->Send(Channel::Purchase, unpaid);
         t.Wait(11);
         EXPECT_EQ(silent.Status(), engine::TaskStatus::Cancelled);
     },
     {"unpaid chips", "unpaid chips"},
     0,
     0,
     2},
    {"AnswerLostAndAnotherPlayerBuysTheSame",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Unanswered);
         t.Wait(11);
         t.server->player = "Bora";
         engine::ReportIfFails(t.Buy());
         t.Wait(0.5);
         EXPECT_THAT(t.server->credited, IsEmpty());
         t.server->player = "Ada";
         t.WaitThroughRetries(1);
     },
     {"-5000 chips: Item already owned", "warning chips", "completed chips"},
     1,
     0,
     0},
    {"AnswerLostAndAnotherPlayerSignsInAndBuysAtOnce",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Unanswered);
         t.Wait(11);
         t.server->player = "Bora";
         t.purchaser->OnResume();
         engine::ReportIfFails(t.Buy());
         t.Wait(2);
         EXPECT_THAT(t.server->credited, IsEmpty());
         t.server->player = "Ada";
         t.WaitThroughRetries(1);
     },
     {"warning chips", "-5000 chips: Item already owned", "completed chips"},
     1,
     0,
     1},
    {"AnswerLostAndAnotherPlayerTriesWithoutTheStore",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Unanswered);
         t.Wait(11);
         t.server->player = "Bora";
         t.store->SetConnected(false);
         engine::ReportIfFails(t.Buy());
         t.Wait(0.5);
         t.server->player = "Ada";
     },
     {"-5000 chips: NativeError=Google Billing service disconnected"},
     0,
     1,
     1},
    {"ClockSetBackAfterAFailure",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Error);
         t.server->player = "Bora";
         engine::clock.SetUtcNow(engine::clock.UtcNow() - engine::TimeSpan::FromHours(1));
         t.store->Script(Outcome::Cancelled);
         engine::ReportIfFails(t.Buy("diamonds"));
         t.Wait(0.5);
         t.BuyWith(Outcome::Bought);
     },
     {"-5000 chips", "cancelled diamonds", "completed chips"},
     1,
     0,
     1},
    {"ProductLeavesTheCatalogue",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         t.BuyWith(Outcome::Bought);
         t.catalog->rows.erase(t.catalog->rows.begin());
         engine::ReportIfFails(t.purchaser->FetchProducts());
         t.Wait(0.5);
         EXPECT_FALSE(t.purchaser->FindByProductId("chips"));
         t.server->refusal.reset();
         t.WaitThroughRetries(1);
     },
     {"warning chips", "completed chips"},
     1,
     0,
     0},
    {"StoreAwayWhenThePurchaseIsToBeFinished",
     [](PurchaserTest& t) {
         engine::ReportIfFails(t.Buy());
         t.store->SetConnected(false);
         t.Wait(0.5);
         EXPECT_THAT(t.store->Held(), SizeIs(1));
         t.store->SetConnected(true);
         engine::ReportIfFails(t.Buy());
     },
     {"completed chips", "completed chips"},
     2,
     0,
     0},
    {"SuccessWithoutAPurchase",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Silence);
         t.store->Send(Channel::Purchase, R"({"status":true,"RESULT_CODE":-1,"RESPONSE_CODE":0})");
     },
     {"-5000 chips: NativeError="},
     0,
     0,
     1},
    {"SecondPurchaseWhileOneIsOpen",
     [](PurchaserTest& t) {
         t.BuyWith(Outcome::Silence);
         engine::ReportIfFails(t.Buy());
         EXPECT_EQ(t.store->Count("purchase"), 1);
         t.store->Decide(Outcome::Bought);
     },
     {"completed chips"},
     1,
     0,
     0},
    {"BoughtAgainInsideTheCancellation",
     [](PurchaserTest& t) {
         const auto again =
             t.purchaser->PurchaseCancelled.Subscribe([&](const auto&) { engine::ReportIfFails(t.Buy()); });
         t.BuyWith(Outcome::Cancelled);
     },
     {"cancelled chips", "completed chips"},
     1,
     0,
     0},
    {"DisposedWhileValidating",
     [](PurchaserTest& t) {
         t.server->refusal = Refusal::NetworkFailure;
         t.BuyWith(Outcome::Bought);
         t.purchaser->Dispose();
         t.WaitThroughRetries(2);
         EXPECT_THAT(t.server->validations, SizeIs(1));
         EXPECT_THAT(FailureMessage(t.Buy()), HasSubstr("isDisposed"));
     },
     {"warning chips"},
     0,
     1,
     1},
    {"DisposedByAHandlerOfTheFirstTry",
     [](PurchaserTest& t) {
         const auto dispose =
             t.purchaser->PurchaseWarningOccurred.Subscribe([&](const auto&) { t.purchaser->Dispose(); });
         t.server->answers.push_back(Finished(CreateTransactionResult(Refusal::NetworkFailure)));
         engine::ReportIfFails(t.Buy());
         t.WaitThroughRetries(2);
     },
     {"warning chips"},
     0,
     1,
     1},
    {"DisposedByAHandlerOfTheCompletion",
     [](PurchaserTest& t) {
         const auto dispose = t.purchaser->PurchaseCompleted.Subscribe([&](const auto&) { t.purchaser->Dispose(); });
         t.BuyWith(Outcome::Bought);
     },
     {"completed chips"},
     1,
     0,
     1},
    {"DisposedWhileTheDialogIsOpen",
     [](PurchaserTest& t) { t.BuyWith(Outcome::Silence), t.purchaser->Dispose(), t.store->Decide(Outcome::Bought); },
     {},
     0,
     1,
     1},
};

class MishapTest : public PurchaserTest, public testing::WithParamInterface<Mishap> {};

TEST_P(MishapTest, LosesNothingThatWasPaid) {
    const Mishap& mishap = GetParam();
    Start();
    mishap.happen(*this);
    const Lines heard = Heard();
    ASSERT_THAT(heard, SizeIs(mishap.events.size()));
    for (std::size_t i = 0; i < heard.size(); ++i) EXPECT_THAT(heard[i], StartsWith(mishap.events[i]));
    EXPECT_THAT(server->credited, SizeIs(mishap.credited));
    EXPECT_THAT(store->Held(), SizeIs(mishap.held));
    EXPECT_THAT(Records(), SizeIs(mishap.records));
    EXPECT_EQ(purchaser->GetDiagnosticInfo().PendingSave, 0);

    server->refusal.reset();
    Kill();
    store->Approve("chips");
    Start();
    EXPECT_THAT(server->credited, SizeIs(mishap.credited + mishap.held));
    EXPECT_THAT(store->Held(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Payments, MishapTest, testing::ValuesIn(mishaps), testing::PrintToStringParamName());

}    // namespace tests
