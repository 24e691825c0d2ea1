#include "engine/texts/texts.h"
#include "engine/ui/input_field.h"
#include "engine/ui/rectangle.h"
#include "lobby/feedback/IReviewService.h"
#include "shell/ui/UiButton.h"
#include "shell/utils/Constants.h"
#include "tests/lobby/settings/phone_fixture.h"

namespace tests {
namespace {

class FeedbackTest : public PhoneTest {
protected:
    static bool CanPress(const char* button) { return TheOnly(button).Get<UiButton>()->IsInteractable(); }
    static std::string Notice() { return TextOf("BasicPopupView/Popup/Message/Text"); }

    void FillIn() {
        TypeInto("FeedbackView/Popup/Email", "oguz@example.com");
        PressKey(engine::Key::Tab);
        engine::input.Type("Çok güzel");
        Wait(0.5);
    }

    std::vector<standin::WebRequest> Sent(const char* path = "feedback") { return World().Backend().Requests(path); }
};

TEST_F(FeedbackTest, BeforeTheLoginItNeedsAnAddressAndFourLetters) {
    StartAtLogin();
    WaitUntilAt(ContextType::Login);
    Wait(2);
    if (Find("LegalView")) Press("LegalView/Terms/Popup/Action");
    Press("Support", &TheOnly("LoginView"));
    TypeInto("FeedbackView/Popup/Email", "oguz@example.com");
    TypeInto("FeedbackView/Popup/Message", "Çok");
    EXPECT_FALSE(CanPress("Send"));
    engine::input.Type("!");
    Wait(1);
    PressTwice("Send");
    EXPECT_EQ(Notice(), engine::texts.Text("feedback_send_success"));
    EXPECT_FALSE(Find("FeedbackView"));
    ASSERT_EQ(Sent().size(), 1u);
    const auto form = Sent().front();
    EXPECT_EQ(form.Value("uid") + " " + form.Value("origin") + " " + form.Value("user_message"), "-1 prelogin Çok!");
    EXPECT_EQ(Sent("uploads/log").size(), 1u);
    EXPECT_THAT(Sent("uploads/screenshot"), IsEmpty());
}

TEST_F(FeedbackTest, FromTheTableTheScreenshotGoesAlongAlsoOnTheSecondTry) {
    StartAtHome();
    PlayNow();
    Wait(10);
    ChooseFromTableMenu("Feedback");
    FillIn();
    World().Backend().Fail("feedback", standin::WebFault::Status(503).Times(1));
    Press("FeedbackView/Popup/Send");
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Feedback Error!")));
    Answer("feedback_send_error");
    EXPECT_FALSE(CanPress("FeedbackView/Popup/Send"));

    TypeInto("FeedbackView/Popup/Message", "!");
    Press("FeedbackView/Popup/Send");
    EXPECT_EQ(Notice(), engine::texts.Text("feedback_send_success"));
    EXPECT_EQ(Sent().back().Value("origin"), "ingame");
    ASSERT_EQ(Sent("uploads/screenshot").size(), 1u);
    EXPECT_TRUE(Sent("uploads/screenshot").front().body.starts_with("\xFF\xD8")) << "a JPEG";
}

TEST_F(FeedbackTest, AKnownAddressIsFixedAndTheEndOfALongMessageStaysInSight) {
    StartAtHome();
    Get<UserModel>()->Email = "deniz@example.com";
    OpenSettings();
    Press("Buttons/Support");
    TypeInto("FeedbackView/Popup/Email", "x");
    EXPECT_EQ(TextOf("Email/Window/Words"), "deniz@example.com");

    std::string message;
    for (int i = 0; i < 100; ++i) message += "okey ";
    TypeInto("FeedbackView/Popup/Message", message);
    const auto& words = *TheOnly("Message/Window/Words").Get<engine::Text>();
    const float caretBottom = words.CaretAt(message.size()).y + words.GetRectangle().AnchoredPosition().y;
    EXPECT_NEAR(caretBottom, TheOnly("Message/Window").Get<engine::Rectangle>()->Area().y, 1);
    EXPECT_TRUE(CanPress("Send"));

    PressKey(engine::Key::Escape);
    EXPECT_TRUE(Find("SettingsView") && !Find("FeedbackView"));
    Press("Buttons/Support");
    EXPECT_EQ(TextOf("Message/Window/Words"), "");
}

TEST_F(FeedbackTest, TheRatingIsAskedAfterAGameOnceAWeekUntilItIsGiven) {
    auto world = standin::WorldOptions::Calm();
    world.backend.asksForRating = true;
    StartAtHome(world);
    ComeHome(LastGameStatus::None);
    EXPECT_FALSE(Find("RateUs"));
    ComeHome(LastGameStatus::Lost);
    EXPECT_FALSE(CanPress("RateUs/Popup/Rate"));
    PressKey(engine::Key::Escape);
    ASSERT_FALSE(Find("RateUs") || Find("BasicPopupView")) << "the key is for the popup, not for the screen below";
    MoveDateBy(7 * Day - 60);
    ComeHome(LastGameStatus::Lost);
    EXPECT_FALSE(Find("RateUs"));
    MoveDateBy(60);
    ComeHome(LastGameStatus::Lost);

    Press("Star5");
    Press("Star3");
    EXPECT_EQ(FindAll("Full", &TheOnly("RateUs")).size(), 3u);
    EXPECT_EQ(TextOf("RateUs/Popup/Description"), "Fena değil.");
    Press("RateUs/Popup/Rate");
    EXPECT_FALSE(Find("RateUs"));
    FillIn();
    Press("Send");
    EXPECT_EQ(Sent().at(0).Value("origin"), "review");
    EXPECT_EQ(store->launches, 0);

    Answer("feedback_send_success");
    MoveDateBy(30 * Day);
    ComeHome(LastGameStatus::Lost);
    EXPECT_FALSE(Find("RateUs"));
}

struct RatingTest : PhoneTest, testing::WithParamInterface<std::tuple<const char*, bool>> {};

TEST_P(RatingTest, GoesToTheStore) {
    const auto [star, lowRatingsGoToFeedback] = GetParam();
    auto world = standin::WorldOptions::Calm();
    world.backend.asksForRating = lowRatingsGoToFeedback;
    StartAtHome(world);
    ComeHome(LastGameStatus::Won);
    Press(star);
    Press("RateUs/Popup/Rate");
    EXPECT_EQ(store->launches, 1);
    EXPECT_FALSE(Find("RateUs") || Find("FeedbackView"));
    EXPECT_THAT(opened, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, RatingTest, testing::Values(std::tuple("Star4", true), std::tuple("Star2", false)));

TEST_F(FeedbackTest, EveryFailureOfTheReviewEndsOnTheStorePage) {
    StartAtLogin();
    const std::string inTheStore = "market://details?id=com.example.okey";
    const struct {
        const char* line;
        std::function<void()> cause;
        std::string page;
    } failures[] = {{"Failed to display review prompt. Navigating to Google Play. Internal",
                     [&] { store->launch.error = "Internal"; }, inTheStore},
                    {"Play Review Info is null", [&] { store->request.info.reset(); }, inTheStore},
                    {"Failed to preload review prompt. Navigating to Google Play. PlayStoreNotFound",
                     [] { engine::review = std::make_shared<engine::Review>(); }, Constants::AndroidStoreUrl()}};
    for (const auto& [line, cause, page] : failures) {
        cause();
        Get<IReviewService>()->ShowReview();
        Wait(0.5);
        EXPECT_THAT(Log(), HasSubstr(line));
        EXPECT_THAT(std::exchange(opened, {}), ElementsAre(page));
    }
}

}    // namespace
}    // namespace tests
