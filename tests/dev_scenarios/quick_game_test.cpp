#include "server_link/models/UserModel.h"
#include "table/model/ActiveGameModel.h"
#include "tests/dev_scenarios/whole_client_fixture.h"

using namespace dev_scenarios;

namespace {

using QuickGameTest = tests::WholeClientFixture;

TEST_F(QuickGameTest, AGameIsWonWithNothingButAFinger) {
    QuickGameOptions options;
    options.own.deal.hand = {0, 1, 2, 3, 17, 18, 19, 30, 31, 32, 12, 25, 38, 51};    // three runs and a group
    options.own.deal.indicator = 60;
    QuickGame game(options);
    EXPECT_EQ(game.Play(1).size(), 1u);
    EXPECT_EQ(std::to_string(game.Get<Tessaro::ActiveGameModel>()->LastWinnerUid), game.Get<Tessaro::UserModel>()->UserId);
}

}  // namespace
