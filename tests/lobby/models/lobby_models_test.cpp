#include <gtest/gtest.h>

#include "engine/base/value.h"
#include "lobby/models/Announcements.h"
#include "lobby/models/FeedbackModel.h"
#include "lobby/models/InviteFromTableQueue.h"
#include "lobby/models/RoomModel.h"

using namespace Tessaro;

namespace {

TEST(RoomModelTest, TheRoomThatWasAskedForBecomesTheCurrentOneOnlyOnSuccess) {
    CurrentRoomModel room;
    std::vector<int> results;
    const auto joined = room.JoinRoomResulted.Subscribe([&](int result) { results.push_back(result); });
    const auto wanted = std::make_shared<RoomModel>();
    wanted->Id = 4;
    for (const int result : {3, 0}) {
        room.PendingRoom = wanted;
        room.ConfirmPendingRoom(result);
        EXPECT_EQ(room.PendingRoom, nullptr);
        EXPECT_EQ(room.Id, result == 0 ? 4 : -1);
    }
    EXPECT_TRUE(room.IsInLobby());
    room.ConfirmPendingRoom(0);
    EXPECT_EQ(room.Id, 4);
    EXPECT_EQ(results, (std::vector{3, 0, 0}));
    room.Clear();
    EXPECT_FALSE(room.IsInLobby());
}

TEST(FeedbackModelTest, TakesOnlyAnAddressAndSomethingToSay) {
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"a@b.tr", "abcd", true}, {"a@b.tr", "şşş", false},   {"a@b.tr", "şşşş", true}, {"a@b", "abcd", false},
        {"@b.tr", "abcd", false}, {"<a@b.tr>", "abcd", true}, {"", "", false}};
    for (const auto& [email, message, ok] : cases) {
        FeedbackModel feedback;
        EXPECT_EQ(feedback.SetEmailAndMessage(email, message), ok) << email << " " << message;
        EXPECT_EQ(feedback.Email, ok ? email : "");
    }
}

TEST(AnnouncementModelTest, KnowsWhatItCanShow) {
    const engine::ValueMap messages{{"tr", "Merhaba"}, {"en", "Hello"}};
    const engine::ValueMap welcome{{"type", "WELCOME_TO_NEW_VERSION"},
                                   {"messages", messages},
                                   {"eventId", "e"},
                                   {"token", "t"},
                                   {"rewardAmount", std::int64_t{5'000'000'000}},
                                   {"more", true}};
    const auto bonus = std::dynamic_pointer_cast<WelcomeAnnouncementModel>(AnnouncementFactory::Create(welcome));
    ASSERT_NE(bonus, nullptr);
    EXPECT_EQ(bonus->RewardAmount, 5'000'000'000);
    EXPECT_EQ(bonus->Messages, (engine::JsonMap<std::string>{{"tr", "Merhaba"}, {"en", "Hello"}}));
    for (const engine::ValueMap& raw :
         {engine::ValueMap{{"type", "PARTY"}}, engine::ValueMap{{"type", 3}}, engine::ValueMap{},
          engine::ValueMap{{"type", "OCTOBER_29"}, {"rewardAmount", "much"}}})
        EXPECT_EQ(AnnouncementFactory::Create(raw), nullptr);

    const struct {
        engine::JsonMap<std::string> messages;
        const char *language, *shown;
    } texts[] = {{{{"tr", "Merhaba"}, {"en", "Hello"}}, "en", "Hello"},
                 {{{"tr", "Merhaba"}}, "en", "Merhaba"},
                 {{{"en", "Hello"}}, "tr", ""}};
    for (const auto& [written, language, shown] : texts) {
        AnnouncementModel announcement;
        announcement.Messages = written;
        EXPECT_EQ(announcement.MessageIn(language), shown);
    }

    Announcements announcements;
    int updates = 0;
    const auto updated = announcements.OnAnnouncementListUpdated.Subscribe([&] { ++updates; });
    announcements.Fill({bonus});
    announcements.RemoveAnnouncement(announcements.GetAnnouncement("WELCOME_TO_NEW_VERSION"));
    announcements.RemoveAnnouncement(bonus);
    EXPECT_EQ(updates, 2);
}

TEST(InvitationQueueTest, TwoWaitAndATableAsksOnce) {
    InviteFromTableQueue queue;
    std::vector<std::int64_t> shown;
    const auto received = queue.OnInvitationReceived.Subscribe([&] {
        if (shown.empty()) shown.push_back(queue.TryGetCurrentInvitation()->TableId);
    });
    for (const std::int64_t table : {1, 2, 3, 4}) {
        const auto invitation = std::make_shared<InviteFromTableModel>();
        invitation->TableId = table;
        queue.Add(invitation);
    }
    while (const auto next = queue.TryGetCurrentInvitation()) shown.push_back(next->TableId);
    EXPECT_EQ(shown, (std::vector<std::int64_t>{1, 3, 4}));
    EXPECT_TRUE(queue.IsInvitedFromTableBefore(2));
    EXPECT_FALSE(queue.IsInvitedFromTableBefore(5));
}

}    // namespace
