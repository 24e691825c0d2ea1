#pragma once
#include "engine/base/text.h"
#include "engine/ui/text.h"
#include "lobby/models/SettingsModel.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/GameServerRequestService.h"
#include "server_link/requests/IRequest.h"
#include "shell/audio/IAudioController.h"
#include "shell/utils/Util.h"
#include "social/models/LoyaltyModels.h"
#include "store/models/PostPurchaseData.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "tests/support/client/screens_fixture.h"
#include "tests/support/fakes/audio.h"
#include "tests/support/fakes/context.h"
#include "tests/support/fakes/experiments.h"
#include "tests/support/fakes/facebook.h"
#include "tests/support/fakes/gifts.h"
#include "tests/support/fakes/notifications.h"
#include "tests/support/fakes/profiles.h"
#include "tests/support/fakes/remote_layer.h"
#include "web_api/models/UserBannedData.h"

namespace tests {

using namespace Tessaro;

// Seats, chat and those who watch, from the controller to the view file. Who sits on seat n has the id 10 + n.
class PeopleTest : public ScreensTest {
protected:
    PeopleTest() {
        locator->Add<ActiveGameModel>(game);
        locator->Add<UserModel>(user);
        locator->Add<GameChatMessages>(messages);
        locator->Add<SettingsModel>(settings);
        locator->Add<UserBannedData>(bans);
        locator->Add<LoyaltyUserModel>(std::make_shared<LoyaltyUserModel>());
        locator->Add<PostPurchaseData>(std::make_shared<PostPurchaseData>());
        locator->Add<IRemoteLayer>(line);
        locator->Add<IOptimizationService>(std::make_shared<fakes::Experiments>());
        locator->Add<IRequestService>(std::make_shared<GameServerRequestService>(*locator));
        locator->Add<IAudioController>(sounds);
        locator->Add<IVibrationService>(vibration);
        locator->Add<IFacebookService>(std::make_shared<fakes::Facebook>());
        locator->Add<IProfileService>(profiles);
        locator->Add<IProfileViewDataBuilder>(std::make_shared<fakes::ProfileTexts>());
        locator->Add<IGiftAnimationController>(std::make_shared<fakes::GiftFlights>());
        locator->Add<IGiftSpriteProvider>(std::make_shared<fakes::GiftPictures>());
        settings->IsChatActive = true;
        SitDown(1);
    }

    static TablePlayerPtr Player(int position, const std::string& name) {
        auto player = std::make_shared<TablePlayer>();
        player->Position = position;
        player->UserId = 10 + position;
        player->UserName = name;
        player->Chips = 5000;
        return player;
    }
    void SitDown(int seat) {    // or watch, with -1
        game->MyPosition = seat;
        user->UserId = std::to_string(10 + seat);
    }
    void Deal(int dealer) { game->BeginGame({.PileCount = 48, .Dealer = 10 + dealer}); }
    void Discard(std::int64_t nextUser) { game->ThrowTile(3, nextUser); }
    void Hear(int position, const std::string& name, const std::string& text) {
        auto message = std::make_shared<ChatMessageModel>();
        message->SenderPosition = position;
        message->SenderName = name;
        message->Content = text;
        messages->AddMessage(message);
    }
    static std::string Shown(const engine::Node& text) {    // as the player reads it
        std::string shown;
        for (const auto& letter : text.Get<engine::Text>()->Letters()) engine::AppendUtf8(shown, letter.character);
        return shown;
    }

    const std::shared_ptr<ActiveGameModel> game = std::make_shared<ActiveGameModel>();
    const std::shared_ptr<UserModel> user = std::make_shared<UserModel>();
    const std::shared_ptr<GameChatMessages> messages = std::make_shared<GameChatMessages>();
    const std::shared_ptr<SettingsModel> settings = std::make_shared<SettingsModel>();
    const std::shared_ptr<UserBannedData> bans = std::make_shared<UserBannedData>();
    const std::shared_ptr<fakes::RemoteLayer> line = std::make_shared<fakes::RemoteLayer>();
    const std::shared_ptr<fakes::Audio> sounds = std::make_shared<fakes::Audio>();
    const std::shared_ptr<fakes::Profiles> profiles = std::make_shared<fakes::Profiles>();
    const std::shared_ptr<fakes::Vibration> vibration = std::make_shared<fakes::Vibration>();
    fakes::Context table;
};

}    // namespace tests
