#pragma once
#include <map>
#include <optional>

#include "ads/game/AdmobModel.h"
#include "engine/assets/deployment.h"
#include "engine/base/console.h"
#include "engine/texts/texts.h"
#include "lobby/models/Announcements.h"
#include "lobby/models/FeedbackModel.h"
#include "lobby/models/RoomModel.h"
#include "server_link/models/BuildInfo.h"
#include "server_link/models/KovelaDeviceInfo.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/GameServerRequestService.h"
#include "shell/contexts/IContextInitializer.h"
#include "shell/events/QueueableEvent.h"
#include "shell/events/TimerManager.h"
#include "shell/prefs/BinaryPrefs.h"
#include "social/facebook/FacebookService.h"
#include "social/models/LoyaltyModels.h"
#include "standin/web/web_server.h"
#include "store/models/CampaignModels.h"
#include "store/models/DailyBonusData.h"
#include "store/models/InvitedUsersList.h"
#include "store/models/PaymentInfoModel.h"
#include "tests/support/fakes/ads.h"
#include "tests/support/fakes/analytics.h"
#include "tests/support/fakes/experiments.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/fakes/overlays.h"
#include "tests/support/fakes/remote_layer.h"
#include "tests/support/fakes/store_services.h"
#include "tests/support/scene_fixture.h"
#include "tests/support/wait.h"
#include "web_api/http/WebService.h"

namespace tests {

using namespace Tessaro;
using standin::WebFault;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The real web service and the real models, for the guest -7, with a server on this machine that answers what the test
// says. No time passes while a test waits for it.
class BackendTest : public SceneTest {
protected:
    using PurchaseCurrency = PostPurchaseData::PurchaseCurrency;

    BackendTest() {
        BuildInfo::Environment = Web::Environment::Production;
        engine::texts.SetLanguage("en");
        Deploy("ProdWebServerBaseUrl", server.Address());
        user->UserId = "-7";
        Add<KovelaDeviceInfo>();
        Add<BinaryPrefs, IPrefs>("", std::make_shared<EmptyFileSystemSyncer>());
        Add<FacebookService, IFacebookService>();
        Add<GameServerRequestService, IRequestService>(locator);
        locator.Add<ITimerManager>(engine::Ref<TimerManager>(Node::Make("Timers")->Add<TimerManager>()).Lock());
        AddModels<ProductsData, DailyBonusData, AdmobModelList, PaymentInfoModel, InvitedUsersList, Announcements,
                  FeedbackModel, CurrentRoomModel, LoyaltyInfoModel, LoyaltyUserModel, SubPackageCampaignModel,
                  ChipOfferCampaignModel, AutoCampaignModel, CheapestCampaignModel>();
    }
    ~BackendTest() override {
        for (const auto& [name, value] : _deployed) engine::SetDeploymentValue(name, value);
        BuildInfo::Environment = Web::Environment::Dev;
        Logger::SetLogger(nullptr);
    }

    template <class T, class Key = T, class... Arguments> std::shared_ptr<T> Add(Arguments&&... arguments) {
        const auto made = std::make_shared<T>(std::forward<Arguments>(arguments)...);
        locator.Add<Key>(made);
        return made;
    }
    template <class... Models> void AddModels() { (Add<Models>(), ...); }
    template <class T> T& Model() { return *locator.Require<T>(); }

    void Deploy(const std::string& name, const std::string& value) {
        _deployed.emplace(name, engine::DeploymentValue(name));
        engine::SetDeploymentValue(name, value);
    }
    void Answer(const std::string& path, const std::string& body) { server.Fail(path, WebFault::Body(body)); }
    void Await(const std::function<bool()>& isSo) {
        if (!tests::WaitUntil(isSo, [this] { Step(0); })) throw std::runtime_error("The backend never answered");
    }
    bool IsLogged(const std::string& text) const {
        return std::ranges::any_of(log->lines, [&](const std::string& line) { return line.find(text) != line.npos; });
    }

    // Makes events later, for tables of cases.
    using Maker = std::function<std::shared_ptr<QueueableEvent>()>;
    template <class Event, class... Arguments> Maker Of(Arguments... arguments) {
        return [=, this] { return std::make_shared<Event>(locator, arguments...); };
    }

    // Starts the event and writes each of its reports into `outcome`: "ok", or "failed: " and the error's message.
    void Start(const std::shared_ptr<QueueableEvent>& event) {
        outcome.clear();
        _listening.Clear();
        _listening.Add(event->OnSucceeded, [this] { outcome += "ok"; });
        _listening.Add(event->OnFailed, [this](const Error& error) {
            outcome += "failed: " + error.ErrorMessage();
            errorType = error.Type;
        });
        event->Execute();
    }
    std::string RunToEnd(const std::shared_ptr<QueueableEvent>& event) {
        Start(event);
        Await([this] { return !outcome.empty(); });
        return outcome;
    }
    template <class Event, class... Arguments> std::string Run(Arguments&&... arguments) {
        return RunToEnd(std::make_shared<Event>(locator, std::forward<Arguments>(arguments)...));
    }

    standin::WebServer server;
    const std::shared_ptr<fakes::LogLines> log = fakes::LogLines::Listen();
    MasterServiceLocator master;
    ContextServiceLocator locator{ContextInitializerType::Master, master};
    const std::shared_ptr<IWebService> web =
        Add<WebService, IWebService>(Vantor::Core::Net::NetSettings::Builder().Build());
    const std::shared_ptr<UserModel> user = Add<UserModel>();
    const std::shared_ptr<PostPurchaseData> credit = Add<PostPurchaseData>();
    const std::shared_ptr<fakes::Loading> overlay = Add<fakes::Loading, ILoadingController>();
    const std::shared_ptr<fakes::Popups> popups = Add<fakes::Popups, IBasicPopupManager>();
    const std::shared_ptr<fakes::RemoteLayer> gameServer = Add<fakes::RemoteLayer, IRemoteLayer>();
    const std::shared_ptr<fakes::Billing> billing = Add<fakes::Billing, IBillingService>();
    const std::shared_ptr<fakes::Partners> partners = Add<fakes::Partners, IPartnerService>();
    const std::shared_ptr<fakes::Experiments> experiments = Add<fakes::Experiments, IOptimizationService>();
    const std::shared_ptr<fakes::Tracks> tracks = Add<fakes::Tracks, ITrackService>();
    const std::shared_ptr<fakes::ThirdPartyTracking> marketing =
        Add<fakes::ThirdPartyTracking, IThirdPartyTrackService>();
    const std::shared_ptr<fakes::InterstitialAds> interstitials = Add<fakes::InterstitialAds, IInterstitialAdService>();
    const std::shared_ptr<fakes::TapJoy> offerWall = Add<fakes::TapJoy, ITapJoyService>();
    std::string outcome;
    std::optional<ErrorType> errorType;

private:
    std::map<std::string, std::string> _deployed;
    engine::Subscriptions _listening;
    // As in the whole client, whose log has the console's errors too.
    engine::Subscription _onConsoleLine = engine::console.Written.Subscribe(
        [this](const engine::ConsoleLine& line) { log->lines.push_back("Error: " + line.text); });
};

}    // namespace tests
