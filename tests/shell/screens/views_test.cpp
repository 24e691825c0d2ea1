#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "shell/screens/CellBaseView.h"
#include "shell/screens/NodeView.h"
#include "tests/support/client/screens_fixture.h"

namespace Tessaro {
namespace {

class Views : public tests::ScreensTest {
protected:
    Views() {
        engine::components.Add<BaseView>("BaseView");
        engine::components.Add<NodeView>("NodeView");
        engine::components.Add<CellBaseView>("CellBaseView");
    }
    engine::Node& Load(const std::string& text) {
        WriteView("View", text);
        return *engine::LoadView("View", stage->Child("Middle"));
    }
    const std::shared_ptr<IViewGenerator> generator = locator->Get<IViewGenerator>();
};

TEST_F(Views, AreMadeByName) {
    WriteView("Rack", R"(<node name="Rack" position="1 2"><NodeView/></node>)");
    const auto rack = generator->GetViewInWorld<NodeView>(ViewName::Rack),
               flat = generator->GetViewFromTop<NodeView>(ViewName::Rack);
    Wait(0.3);
    EXPECT_EQ(rack.Result()->GetNode().Parent(), generator->GetGameLayoutParent());
    EXPECT_EQ(rack.Result()->LocalPosition(), engine::Vec3(1, 2));
    EXPECT_EQ(flat.Result()->GetNode().Parent(), stage->Child("Top"));
    EXPECT_EQ(flat.Result()->LocalPosition(), engine::Vec3()) << "not initialised";
    EXPECT_THROW(generator->GetViewFromTop<IView>(ViewName::DoubleKillView).Result(), std::out_of_range);

    const engine::Node& scene = Load(R"(
        <node><ViewGenerator bottomTransform="Layer" middleTransform="Layer" topTransform="Layer" gameLayoutTransform="Layer">
                <viewRefPair name="RemoteRack" reference="Rack"/><preloadedViewsRaw name="Rack" sceneNode="Ready"/>
            </ViewGenerator>
            <node name="Layer"/><node name="Ready"><NodeView/></node></node>)");
    IViewGenerator& second = *scene.Get<IViewGenerator>();
    const auto other = second.GetViewFromTop<NodeView>(ViewName::RemoteRack),
               made = second.GetViewInWorld<NodeView>(ViewName::Rack);
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(&second.GetViewFromBottom<NodeView>(ViewName::Rack).Result()->GetNode(), scene.Child("Ready"));
    Wait(0.3);
    EXPECT_EQ(other.Result()->GetNode().Name(), "Rack");
    EXPECT_NE(&made.Result()->GetNode(), scene.Child("Ready"));
}

TEST_F(Views, AreDressedForASeason) {
    const engine::Node& view = Load(R"(
        <node><BaseView themeAppliers="Flag, Snow, Moon"/>
            <node name="Flag"><RepublicDayApplierBackground themeContainer="Banner"/><node name="Banner" active="false"/></node>
            <node name="Snow"><WinterThemeApplierBackground winterUIContainer="Lights" lights="A, B"/>
                <node name="Lights" active="false"><node name="A"><Group opacity="0"/></node><node name="B"><Group/></node></node></node>
            <node name="Moon"><RamazanThemeApplier element="Lanterns" elements="L0, L1, L2, L3, L4, L5, L6, L7, L8, L9"/>
                <node name="Lanterns" active="false">
                    <node name="L0"><Rectangle/></node><node name="L1"><Rectangle/></node><node name="L2"><Rectangle/></node>
                    <node name="L3"><Rectangle/></node><node name="L4"><Rectangle/></node><node name="L5"><Rectangle/></node>
                    <node name="L6"><Rectangle/></node><node name="L7"><Rectangle/></node><node name="L8"><Rectangle/></node>
                    <node name="L9"><Rectangle position="0 40"/></node></node></node>
        </node>)");
    BaseView& base = *view.Get<BaseView>();
    const auto dress = [&](ThemeType theme) {
        base.ApplyTheme(theme);
        std::string shown;
        for (const char* decoration : {"Flag/Banner", "Snow/Lights", "Moon/Lanterns"})
            shown += view.Find(decoration)->IsActive() ? '1' : '0';
        return shown;
    };
    EXPECT_EQ(dress(ThemeType::Default), "000");
    EXPECT_EQ(dress(ThemeType::RepublicDay), "100");
    EXPECT_EQ(dress(ThemeType::WinterTheme), "110");

    const auto light = [&](const char* name) {
        return std::lround(view.Find("Snow/Lights")->Child(name)->Get<engine::Group>()->Opacity());
    };
    for (const int first : {1, 0, 1}) {    // each is on for a second, also when the theme is set again
        for (int i = 0; i < 10; ++i) engine::StepFrame(0.1);
        dress(ThemeType::WinterTheme);
        EXPECT_EQ(light("A"), first);
        EXPECT_EQ(light("B"), 1 - first);
    }

    EXPECT_EQ(dress(ThemeType::Ramazan), "111");
    const auto heights = [&] {
        std::string all;
        for (const auto& lantern : view.Find("Moon/Lanterns")->Children())
            all += std::to_string(std::lround(lantern->Get<engine::Rectangle>()->AnchoredPosition().y)) + " ";
        return all;
    };
    for (int i = 0; i < 15; ++i) engine::StepFrame(0.1);
    EXPECT_EQ(heights(), "-5 -5 5 5 -5 5 -5 -5 5 45 ");
    for (int i = 0; i < 15; ++i) engine::StepFrame(0.1);
    dress(ThemeType::Ramazan);
    EXPECT_EQ(heights(), "0 0 0 0 0 0 0 0 0 40 ");
}

TEST_F(Views, ThemesHaveNamesAndGifts) {
    const std::tuple<const char*, ThemeType, int> cases[] = {{"wintertheme", ThemeType::WinterTheme, 10000},
                                                             {"Ramazan", ThemeType::Ramazan, 9999},
                                                             {"3", ThemeType::RepublicDay, 0},
                                                             {"summer", ThemeType::Default, 0}};
    for (const auto& [text, theme, gifts] : cases) {
        EXPECT_EQ(ThemeTypeHelper::ToThemeType(text), theme) << text;
        EXPECT_EQ(ThemeTypeHelper::ToGiftCategory(theme), gifts) << text;
    }
}

TEST_F(Views, RowsShowTheRankOfTheirPlayer) {
    const engine::Node& row = Load(R"(
        <node><CellBaseView loyaltyPlusFrame="ui/frame_plus" loyaltyEliteFrame="ui/frame_elite" loyaltyVipFrame="ui/frame_vip"
                            defaultBackgroundDark="ui/row_player_dark" defaultBackgroundLight="ui/row_player_light"
                            eliteBackground="ui/row_player_elite" vipBackground="ui/row_player_vip"
                            background="Back" frameImage="Frame" chipText="Chips" levelText="Level"/>
            <node name="Back"><Image/><UiButton/></node><node name="Frame"><Image/></node>
            <node name="Chips"><Text/></node><node name="Level"><Text/></node></node>)");
    const auto look = [&](int index, LoyaltyType type, bool isVisible) {
        row.Get<CellBaseView>()->UpdateLoyaltyType(index, type, isVisible);
        const auto picture = [&](const char* node) {
            return row.Child(node)->Get<engine::Image>()->GetSprite()->Name();
        };
        const bool isBlack = row.Child("Chips")->Get<engine::Text>()->GetColor() == engine::Color{0, 0, 0, 1};
        return picture("Back") + " " + picture("Frame") + (isBlack ? " black" : "");
    };
    EXPECT_EQ(look(0, LoyaltyType::Plus, /*isVisible=*/true), "ui/row_player_light ui/frame_plus");
    EXPECT_EQ(look(1, LoyaltyType::Elite, /*isVisible=*/false), "ui/row_player_dark ui/frame_plus");
    EXPECT_EQ(look(1, LoyaltyType::Elite, /*isVisible=*/true), "ui/row_player_elite ui/frame_elite black");
    EXPECT_EQ(look(0, LoyaltyType::Vip, /*isVisible=*/true), "ui/row_player_vip ui/frame_vip black");
}

}    // namespace
}    // namespace Tessaro
