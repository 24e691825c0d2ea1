/*
 * Registers named samples of the table screen's views. Each callback gets the sample's node, looks
 * up one view on it and fills it with fixed values, so that the view can be seen without a running
 * game. The callbacks share no state, and each makes all the calls its own view needs.
 */
#include "dev_scenarios/samples/Samples.h"
#include "lobby/info_bar/IInfoBarView.h"
#include "shell/utils/Util.h"
#include "store/animations/ICoinPurchaseAnimation.h"
#include "table/screen/IBasicGame.h"
#include "table/screen/IEndGamePopup.h"
#include "table/screen/IGoingDoublePopup.h"
#include "table/screen/IStartGamePopup.h"
#include "table/screen/KovelaAnimController.h"

namespace Tessaro {

void AddTableScreenSamples(engine::ViewSamples& samples) {
    samples.Add("BasicGameView", [](engine::Node& node) {
        node.Get<IBasicGameUiView>()->SetGameData(25'000, 1'200'000, /*isPair=*/false, /*isSpectator=*/false);
    });
    samples.Add("StartGamePopup", [](engine::Node& node) {
        node.Get<IStartGamePopupView>()->Show(25'000, 1'200'000, /*isPair=*/false, 0, /*isTableFull=*/true, 5);
    });
    samples.Add("GoingDoublePopup", [](engine::Node& node) {
        std::vector<TilePtr> tiles;
        // Builds eleven real tiles from bare ids, as Show takes shared tile objects rather than
        // numbers.
        for (const int id : {9, 47, 60, 2, 33, 104, 18, 71, 25, 90, 5}) tiles.push_back(std::make_shared<Tile>(id));
        auto& view = *node.Get<IGoingDoublePopup>();
        // Hiding first lets Show start from the hidden state, whatever state the node came in.
        view.Hide();
        view.Show(tiles);
    });
    samples.Add("EndGamePopup", [](engine::Node& node) {
        const TablePlayerPtr first = SamplePlayer(2, "Çiğdem", 384'500, 17),
                             second = SamplePlayer(5, "Kaptan Rıfat", 2'400'000, 41);
        node.Get<IEndGamePopupView>()->ShowWinner(*first, *second, 50'000, 4);
    });
    samples.Add("BrokenPot", [](engine::Node& node) {
        node.SetActive(false);
        // Each {} passes the parameter's default value, so the sample supplies no data of its own.
        node.Get<Core::KovelaAnimation::KovelaAnimController>()->StartAnimation({}, {}, {});
    });
    samples.Add("CoinPurchase", [](engine::Node& node) {
        node.SetActive(false);
        auto& animation = *node.Get<ICoinPurchaseAnimation>();
        // Amount and target come before the start, so the animation has both when it begins.
        animation.SetAmount(50'000);
        animation.SetTargetPosition(-0.86f, -0.57f);
        animation.StartAnimation();
    });
    samples.Add("InfoBar", [](engine::Node& node) {
        auto& view = *node.Get<IInfoBarView>();
        view.Initialize();
        view.ShowMessage(Util::Localized("alert_going_double", "Kaptan Rıfat"));
    });
}

}    // namespace Tessaro
