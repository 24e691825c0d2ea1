#include <gtest/gtest.h>

#include "engine/assets/deployment.h"
#include "engine/render/writing.h"
#include "shell/contexts/ContextType.h"
#include "shell/screens/ViewName.h"
#include "shell/utils/Constants.h"
#include "shell/utils/Encryption.h"
#include "shell/utils/EnumConversions.h"
#include "shell/utils/ReactiveProperty.h"
#include "shell/utils/StringExtensions.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

TEST(Utils, WriteHalvesUpAndFormatsInTheLanguageOfTheGame) {
    EXPECT_EQ(Util::ChipFormat("1005000", /*showDollarSign=*/true), "$1,01 M");
    EXPECT_EQ(StringExtensions::Format("{1}: {0:N0}", 12345, "çip"), "çip: 12.345");
    EXPECT_EQ(StringExtensions::Format("{0} and {1}", 1), "{0} and {1}");
    EXPECT_EQ(StringExtensions::Format("{0} geldi", "שרה"), engine::Isolated("שרה") + " geldi");
    EXPECT_EQ(Util::FormatDate(INT64_MAX), "15:30:07");
}

TEST(Utils, ShortenANameButForItsFirstWord) {
    const std::pair<const char*, const char*> cases[] = {
        {"👑 Ayşe Demir", "👑 Ayşe D."},
        {"★ 1️⃣ 🇹🇷Can Ali", "★ 1️⃣ 🇹🇷Can A."},
        {"♥ محمد علي", "♥ محمد ع."},
        {"👑 07 Can", "👑 07 C."},
        {"Ayşe S\u0327en 👩🏾‍🚀👑", "Ayşe S\u0327. 👩🏾‍🚀."},
        {"👑 ❤️❤️ ★", "👑 ❤️. ★."},    // there is no word
    };
    for (const auto& [name, shortened] : cases) EXPECT_EQ(Util::NameFormat(name), shortened);
}

TEST(Utils, SeatTheOthersAroundThePlayer) {
    EXPECT_EQ(Util::ConvertBackendPositionToClientPosition(3, 1), 2);
    EXPECT_EQ(Util::ConvertBackendPositionToClientPosition(-1, 3), 3);
    for (int mine = 0; mine < 4; ++mine)
        for (int other = 0; other < 4; ++other)
            EXPECT_EQ(Util::GetPosFromViewName(Util::ConvertBackendPositionToClientViewName(mine, other)),
                      Util::ConvertBackendPositionToClientPosition(mine, other));
    EXPECT_EQ(Util::GetPosFromViewName(ViewName::Rack), -1);
}

TEST(EnumConversions, GoByName) {
    EXPECT_EQ(EnumConversions::ToEnum<ContextType>("gAME"), ContextType::Game);
    EXPECT_EQ(EnumConversions::Parse<ContextType>(ContextInitializerType::Menu), ContextType::Menu);
    EXPECT_THROW(EnumConversions::Parse<ContextType>(ContextInitializerType::Master), engine::FormatError);
    EXPECT_THROW(EnumConversions::ToEnum<ContextType>("1"), engine::FormatError);
}

TEST(ReactiveProperty, TellsOfChangesBeforeItStoresThem) {
    ReactiveProperty<int> property(1);
    std::vector<std::pair<int, int>> seen;
    auto subscription = property.Subscribe([&](int value) { seen.emplace_back(property.Value(), value); }, true);
    property.SetValue(1);
    property.SetValue(2);
    subscription.Cancel();
    property.SetValue(3);
    EXPECT_EQ(seen, (std::vector<std::pair<int, int>>{{1, 1}, {1, 2}}));

    ReactiveProperty<std::shared_ptr<int>> object;
    int changes = 0;
    subscription = object.OnChanged.Subscribe([&](auto&) { ++changes; });
    object.SetValue(std::make_shared<int>());
    EXPECT_EQ(changes, 0);
    object.SetValue(nullptr);
    EXPECT_EQ(changes, 1);
}

TEST(Constants, FindEveryValueOfTheDeployment) {
    using namespace Constants;
    for (const auto value : {BugsnagAPIKey,
                             GooglePublicKey,
                             DevWebServerBaseUrl,
                             ProdWebServerBaseUrl,
                             RemoteCdnUrl,
                             CustomerServiceUrl,
                             CorvanePpUrl,
                             CorvaneTosUrl,
                             AndroidStoreUrl,
                             IosStoreUrl,
                             DevVantorAppId,
                             ProdVantorAppId,
                             OneSignalAppId,
                             GcmSenderId,
                             Marketing::AppInviteOneLinkID,
                             CrossPromo::DorvanAppId,
                             CrossPromo::DorvanUrl,
                             CrossPromo::PallaroAppId,
                             CrossPromo::PallaroUrl,
                             CrossPromo::SellamarAppId,
                             CrossPromo::SellamarUrl,
                             CrossPromo::QuorinAppId,
                             CrossPromo::QuorinUrl,
                             CrossPromo::DorvanWebUrl,
                             CrossPromo::PallaroWebUrl})
        EXPECT_NE(value(), "");
    EXPECT_NO_THROW(Encryption{EncryptionKey()});
    EXPECT_THROW(engine::DeploymentValue("Unheard"), std::out_of_range);

    const std::string before = RemoteCdnUrl();
    engine::SetDeploymentValue("RemoteCdnUrl", "http://127.0.0.1:1");
    EXPECT_EQ(RemoteCdnUrl(), "http://127.0.0.1:1");
    engine::SetDeploymentValue("RemoteCdnUrl", before);
}

}    // namespace
}    // namespace Tessaro
