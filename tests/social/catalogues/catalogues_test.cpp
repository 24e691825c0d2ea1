#include <fstream>
#include <map>

#include "app/Register.h"
#include "engine/assets/assets.h"
#include "engine/assets/catalogue.h"
#include "engine/assets/sprite_atlas.h"
#include "engine/texts/texts.h"
#include "shell/contexts/IContextInitializer.h"
#include "shell/screens/ThemeModel.h"
#include "shell/utils/Constants.h"
#include "social/achievements/AchievementInfoProvider.h"
#include "social/gifts/GiftInfoProvider.h"
#include "social/gifts/GiftItem.h"
#include "social/gifts/GiftSpriteProvider.h"
#include "social/models/CatalogueTexts.h"
#include "tests/support/scene_fixture.h"

using namespace Tessaro;
using testing::ElementsAre;

namespace {

class CataloguesTest : public tests::SceneTest {
protected:
    ~CataloguesTest() override {
        engine::SetCatalogue("assets/catalogue.xml");
        engine::texts.SetLanguage("tr");
    }

    void Write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }
    void UseOwnFiles(const std::map<std::string, std::string>& files) {
        std::string lines;
        for (const auto& [name, text] : files) {
            Write(name, text);
            lines += "<asset address=\"" + name + "\" file=\"" + folder / name + "\"/>";
        }
        Write("catalogue.xml", "<catalogue>" + lines + "</catalogue>");
        engine::SetCatalogue(folder / "catalogue.xml");
    }
    template <class T> T Await(const engine::Task<T>& task) {
        WaitUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    std::vector<int> Ids(IGiftInfoProvider& gifts) {
        std::vector<int> ids;
        for (const Gift& gift : Await(gifts.GetGifts())) ids.push_back(gift.Id);
        return ids;
    }

    MasterServiceLocator master;
    const std::shared_ptr<IServiceLocator> locator =
        std::make_shared<ContextServiceLocator>(ContextInitializerType::Master, master);
    const std::shared_ptr<ThemeModel> theme = Register<ThemeModel>(*locator);
};

TEST_F(CataloguesTest, TheFirstSeasonAddsItsGiftsAndReplacesThoseOfTheSameId) {
    UseOwnFiles({{"gifts_tr", R"([{"id":1,"price":500}, {"id":2,"price":100}, {"id":3,"price":100}])"},
                 {"Ramazan_gifts.json", R"([{"id":1,"price":50,"category":9999}, {"id":4,"price":0,"category":9999}])"},
                 {"WinterTheme_gifts.json", R"([{"id":5,"price":0,"category":10000}])"}});
    GiftInfoProvider early(*locator);
    EXPECT_THAT(Ids(early), ElementsAre(2, 3, 1));

    theme->SetActiveTheme(ThemeType::Ramazan);
    GiftInfoProvider late(*locator);
    EXPECT_THAT(Ids(late), ElementsAre(4, 1, 2, 3));
    theme->SetActiveTheme(ThemeType::WinterTheme);
    Wait(1);
    EXPECT_THAT(Ids(early), ElementsAre(4, 1, 2, 3));
    EXPECT_EQ(Await(early.GetRandomGiftByTheme(ThemeType::Ramazan)).Id, 4);
    EXPECT_THROW(Await(early.GetRandomGiftByTheme(ThemeType::WinterTheme)), std::out_of_range);
    EXPECT_THROW(Await(early.GetGift(5)), std::out_of_range);
}

TEST_F(CataloguesTest, GiftsAreAskedForAgainAfterAFailureAndDoWithoutTheSeasonsFile) {
    UseOwnFiles({});
    theme->SetActiveTheme(ThemeType::WinterTheme);
    GiftInfoProvider gifts(*locator);
    EXPECT_THROW(Ids(gifts), std::runtime_error);
    UseOwnFiles({{"gifts_tr", R"([{"id":7}, {"id":)"}});
    EXPECT_THROW(Ids(gifts), std::runtime_error);
    Write("gifts_tr", R"([{"id":1}])");
    EXPECT_THAT(Ids(gifts), ElementsAre(1));
}

TEST_F(CataloguesTest, EveryGiftOfEverySeasonHasAPictureAndAnEnglishName) {
    for (const auto& [value, name] : NamesOf(ThemeType::Default).Members()) {
        const auto season = static_cast<ThemeType>(value);
        theme->SetActiveTheme(season);
        GiftInfoProvider gifts(*locator);
        GiftSpriteProvider sprites(*locator);
        for (const Gift& gift : Await(gifts.GetGifts())) {
            EXPECT_TRUE(Await(sprites.GetSprite(gift.ImageName))) << gift.ImageName;
            EXPECT_TRUE(engine::texts.Has("gift_" + std::to_string(gift.Id))) << gift.Id;
        }
        if (ThemeTypeHelper::ToGiftCategory(season)) {
            EXPECT_NO_THROW(Await(gifts.GetRandomGiftByTheme(season))) << "whoever sits down gets a free one";
        }
        EXPECT_EQ(Await(sprites.GetSprite("kartopu-patlama")) != nullptr, season == ThemeType::WinterTheme);
        EXPECT_FALSE(Await(sprites.GetSprite("../icons/chip")));
    }
}

TEST_F(CataloguesTest, EveryAchievementHasAPicture) {
    AchievementInfoProvider achievements;
    WaitUntil([&] { return !achievements.GetAchievements().empty(); });
    std::shared_ptr<const engine::SpriteAtlas> pictures;
    ReadAsset(Constants::Profile::AchievementAtlasIpad, pictures);
    for (const Achievement& each : achievements.GetAchievements())
        EXPECT_TRUE(pictures->Find(each.ImageName)) << each.ImageName;
}

TEST_F(CataloguesTest, AchievementsAreCountedByTierAndSpeakThePlayersLanguage) {
    AchievementInfoProvider achievements;
    WaitUntil([&] { return !achievements.GetAchievements().empty(); });
    std::vector<std::pair<int, int>> counts;
    for (const auto& tier : achievements.GetAchievementCategoryInfos({{101, {}}, {999, {}}, {102, {}}, {308, {}}}))
        counts.emplace_back(tier.CompletedCount, tier.AllCount);
    EXPECT_THAT(counts, ElementsAre(std::pair(2, 8), std::pair(0, 8), std::pair(1, 8)));

    Achievement first = *achievements.GetAchievement(101);
    EXPECT_EQ(DescriptionOf(first), "25 el oyna, 2.500 çip senin olsun.");
    engine::texts.SetLanguage("en");
    EXPECT_EQ(DescriptionOf(first), "Play 25 games to earn 2,500 chips.");
    first.Id = 999;
    EXPECT_EQ(TitleOf(first), "Çaylak");
}

TEST(GiftConditions, KeepTheBetCoveredAndProtectALastingGift) {
    const auto held = [](GiftCategory category) { return std::make_shared<Gift>(Gift{category, 1, "", "", 5000}); };
    const struct {
        GiftConditions conditions;
        int price;
        bool isAllowed;
    } cases[] = {{{9000, 10'000}, 1000, true},
                 {{9000, 10'000}, 1001, false},
                 {{0, 10'000, held(GiftCategory::Permanent)}, 4999, false},
                 {{0, 10'000, held(GiftCategory::Permanent)}, 5000, true},
                 {{0, 10'000, held(GiftCategory::Permanent), true}, 100, true},
                 {{0, 10'000, held(GiftCategory::Fun)}, 100, true}};
    for (const auto& [conditions, price, isAllowed] : cases)
        EXPECT_EQ(conditions.Allow({GiftCategory::Fun, 2, "", "", price}), isAllowed) << price;
}

}    // namespace
