#include <gtest/gtest.h>

#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"

using namespace Tessaro;
using Vantor::Orvik::Services::Varo::VaroAssignmentResult;

namespace {

TEST(BanTest, TellsThePlayerWhyAndForHowLong) {
    const struct {
        const char *type, *reason;
        BanType ban;
        const char* message;
    } cases[] = {
        {"chat_disabled", "", BanType::Chat,
         "Sohbetin 1 Mayıs tarihine kadar kapalı. Kurallara uymayan bir davranış oldu."},
        {"temporary_ban", "", BanType::Temporary,
         "Hesabın 1 Mayıs tarihine kadar kapalı. Kurallara uymayan bir davranış oldu."},
        {"what?", "", BanType::Temporary,
         "Hesabın 1 Mayıs tarihine kadar kapalı. Kurallara uymayan bir davranış oldu."},
        {"permanent_ban", "", BanType::Permanent,
         "Hesabın kalıcı olarak kapatıldı. Kurallara uymayan bir davranış oldu."},
        {"permanent_ban", "a reason of tomorrow", BanType::Permanent, "Hesabın kalıcı olarak kapatıldı."},
    };
    UserBannedData data;
    for (const auto& each : cases) {
        int told = 0;
        const auto received = data.OnBanDataReceived.Subscribe([&](BanType type, const std::string& message) {
            ++told;
            EXPECT_EQ(type, each.ban);
            EXPECT_EQ(message, each.message);
        });
        data.SetData(each.type, each.reason, "1 Mayıs");
        EXPECT_EQ(told, 1);
    }
}

TEST(TosPpTest, ReadsWhatTheServersSay) {
    TosPpModel model;
    const std::pair<const char*, LegalStatus> statuses[] = {
        {"MANDATORY", LegalStatus::Mandatory}, {"sometimes", LegalStatus::Mandatory}, {"None", LegalStatus::None}};
    for (const auto& [name, status] : statuses) {
        model.SetLegalStatus(name);
        EXPECT_EQ(model.Status, status) << name;
    }
    const std::tuple<const char*, const char*, bool> assignments[] = {{"Feb2024", "false", false},
                                                                      {"Feb2024", "maybe", false},
                                                                      {"control", "true", false},
                                                                      {"Feb2024", "True", true},
                                                                      {"Feb2024", "false", true}};
    for (const auto& [variant, isActive, expected] : assignments) {
        model.SetExperiment(VaroAssignmentResult("privacy_policy_update_tsr", variant, {{"isActive", isActive}}, {}));
        EXPECT_EQ(model.IsCorvanePpExperimentActive, expected) << variant << " " << isActive;
    }
}

}    // namespace
