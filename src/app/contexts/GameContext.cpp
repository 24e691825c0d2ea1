#include "app/contexts/GameContext.h"

#include "app/Register.h"
#include "core_runtime/tasks/TaskUtil.h"
#include "lobby/announcements/LevelUpController.h"
#include "lobby/feedback/FeedbackController.h"
#include "lobby/info_bar/InfoBarController.h"
#include "lobby/invitations/InviteTableService.h"
#include "lobby/invitations/InviteToTableController.h"
#include "lobby/models/InviteTablePlayers.h"
#include "lobby/settings/SettingsController.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/models/UserModel.h"
#include "server_link/requests/IRequestService.h"
#include "social/friends/FriendRequestIncomingController.h"
#include "social/gifts/GiftAnimationController.h"
#include "social/gifts/GiftSpriteProvider.h"
#include "social/profile/UserProfileController.h"
#include "store/campaigns/InGameCampaignController.h"
#include "store/screen/StoreController.h"
#include "store/time_bonus/ITimeBonusManager.h"
#include "table/chat/ChatController.h"
#include "table/chat/SpectatorBubbleController.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/InfoBarModel.h"
#include "table/objects/BasicPlayerRackController.h"
#include "table/objects/BasicPoolControllers.h"
#include "table/objects/BasicRemoteRackController.h"
#include "table/objects/BasicStackControllers.h"
#include "table/rules/TilePool.h"
#include "table/screen/BasicGameController.h"
#include "table/screen/BasicGameProfileController.h"
#include "table/screen/EndGamePopupController.h"
#include "table/screen/GoingDoublePopupController.h"
#include "table/screen/StartGamePopupController.h"
#include "table/tournament/TournamentEndGameController.h"
#include "table/tournament/TournamentGameController.h"
#include "web_api/data_rights/GdprPopupController.h"

namespace Tessaro {

using Vantor::Core::Tasks::TaskUtil::WhenAll;

std::shared_ptr<IServiceLocator> GameContextInitializer::Initialize(MasterServiceLocator& masterLocator) {
    const auto locator = std::make_shared<ContextServiceLocator>(ContextInitializerType::Game, masterLocator);
    Register<GameResponseFactory>(*locator, *locator, locator->Require<ISocketService>());
    Register<GiftSpriteProvider, IGiftSpriteProvider>(*locator, *locator);
    Register<InviteTablePlayers>(*locator);
    return locator;
}

GameContext::GameContext(std::shared_ptr<IServiceLocator> serviceLocator)
    : BaseContext(std::move(serviceLocator))
    , _activeGameModel(ServiceLocator->Require<ActiveGameModel>())
    , _timeBonusManager(ServiceLocator->Require<ITimeBonusManager>())
    , _tilePool(std::make_shared<TilePool>(*ServiceLocator)) {
    Register<InGameCampaignModel>(*ServiceLocator);
    Register<ChatMessageModel>(*ServiceLocator);
    Register<InfoBarModel>(*ServiceLocator);
    Register<GiftAnimationController, IGiftAnimationController>(*ServiceLocator, *ServiceLocator);
    ServiceLocator->Add<ITilePool>(_tilePool);
    Make<GoingDoublePopupController, IGoingDoublePopupController>();
    Register<FriendRequestIncomingController, IFriendRequestIncomingController>(*ServiceLocator, *ServiceLocator,
                                                                                /*isInGame=*/true);
    Make<SettingsController, ISettingsController>();
    if (_activeGameModel->GameType != ActiveGameModel::GameMode::Tournament) CreateInviteToTableController();
    Make<FeedbackController, IFeedbackController>(/*isAuthenticated=*/true);
    Make<StoreController, IStoreController>();
    Make<UserProfileController, IUserProfileController>();
    Make<LevelUpController, ILevelUpController>();
    Make<InGameCampaignController, IInGameCampaignController>();
    Make<GdprPopupController, IGdprPopupController>();
    CatchUpWithOwnChips();
}

// The user model gets bought chips only after their coin animation, when the player may already be at the table.
void GameContext::CatchUpWithOwnChips() const {
    const auto user = ServiceLocator->Require<UserModel>();
    const auto me = _activeGameModel->GetPlayerFromUserId(user->UserId);
    if (me && me->Chips != user->Chips) ServiceLocator->Require<IRequestService>()->SendUserRefreshChips();
}

void GameContext::CreateInviteToTableController() {
    Register<InviteTableService, IInviteTableService>(*ServiceLocator, *ServiceLocator);
    Make<InviteToTableController, IInviteToTableController>();
}

template <class Type> void GameContext::MakeProfile(Place place, ViewName viewName) {
    _profiles[place] = Make<BasicGameProfileController, Type>(viewName, SeatAt(place));
}

template <class T> engine::Task<> GameContext::ShowRack(Place place) {
    const auto rack = Make<T>();
    rack->Index = SeatAt(place);
    return rack->Show(nullptr);
}

GameContext::Shows GameContext::ShowPlayersItems() {
    return {ShowRack<BasicPlayerRackController>(Bottom), Make<BasicPlayerPool, RemotePlayerPool>()->Show(nullptr),
            Make<BasicPlayerStack>()->Show(nullptr)};
}

GameContext::Shows GameContext::ShowWatchersItems() {
    return {ShowRack<BasicBottomRackController>(Bottom), Make<BasicRemotePool, RemotePlayerPool>()->Show(nullptr),
            Make<BasicBottomLeftStackController>()->Show(nullptr)};
}

std::shared_ptr<BaseGameController> GameContext::MakeScreens() {
    if (_activeGameModel->GameType == ActiveGameModel::GameMode::Tournament) {
        const auto screen = Make<TournamentGameController, BaseGameController>();
        Make<TournamentEndGameController>();
        return screen;
    }
    const auto screen = Make<BasicGameController, BaseGameController>();
    Make<EndGamePopupController>();
    Make<StartGamePopupController, IStartGamePopupController>();
    return screen;
}

int GameContext::SeatAt(Place place) const { return (std::max(_activeGameModel->MyPosition, 0) + place) % TableCount; }

engine::Task<> GameContext::CreatGameStuffControllers() {
    co_await _tilePool->Initialize();
    if (IsDisposed()) co_return;

    MakeProfile<IBasicGameBottomProfileController>(Bottom, ViewName::BasicGameProfileViewBottom);
    MakeProfile<IBasicGameLeftProfileController>(Left, ViewName::BasicGameProfileViewLeft);
    MakeProfile<IBasicGameRightProfileController>(Right, ViewName::BasicGameProfileViewRight);
    MakeProfile<IBasicGameTopProfileController>(Top, ViewName::BasicGameProfileViewTop);
    Shows shows;
    for (const Place place : {Top, Right, Left, Bottom}) shows.push_back(_profiles[place]->Show(nullptr));
    for (const auto& show : _activeGameModel->AmISpectator() ? ShowWatchersItems() : ShowPlayersItems())
        shows.push_back(show);
    shows.push_back(ShowRack<BasicRightRackController>(Right));
    shows.push_back(ShowRack<BasicTopRackController>(Top));
    shows.push_back(ShowRack<BasicLeftRackController>(Left));
    shows.push_back(Make<BasicTopLeftStackController>()->Show(nullptr));
    shows.push_back(Make<BasicTopRightStackController>()->Show(nullptr));
    shows.push_back(Make<BasicBottomRightStackController>()->Show(nullptr));
    const auto screen = MakeScreens();
    shows.push_back(Make<SpectatorBubbleController, ISpectatorChatBubble>()->Show(nullptr));
    const auto chat = Make<ChatController, IChatController>();
    shows.push_back(chat->Show(nullptr));    // only to load its view
    _gameInitializeTask = WhenAll(shows);
    co_await *_gameInitializeTask;
    if (IsDisposed()) co_return;

    for (const Place place : {Bottom, Top, Left, Right}) _profiles[place]->SetTableBackendPosition(SeatAt(place));
    chat->Hide();
    const TableItems items = Items();
    WireRacksAndStacks(items);
    WirePool(items);
    co_await screen->Show(nullptr);
    if (IsDisposed()) co_return;
    co_await Make<InfoBarController>()->Show(nullptr);
    if (IsDisposed()) co_return;

    const auto& ownProfile = _profiles[Bottom];
    ownProfile->SetUserType(_activeGameModel->AmISpectator());
    const auto basicScreen = std::dynamic_pointer_cast<IBasicGameController>(screen);
    if (!basicScreen) co_return;    // a tournament's table has no time bonus
    const auto onBonusArrived = [profile = std::weak_ptr(ownProfile)] {
        if (const auto self = profile.lock()) self->GetOnTimeBonusAnimationEnded();
    };
    co_await _timeBonusManager->CreateTimeBonus(this, ownProfile->GetPosition(), onBonusArrived);
    if (IsDisposed()) co_return;
    const auto onChipsArrived = [profile = std::weak_ptr(ownProfile)](std::int64_t amount) {
        if (const auto self = profile.lock()) self->OnCoinPurchaseAnimationCompleted(amount);
    };
    basicScreen->SetBottomControllerForChipPurchase(ownProfile->GetPosition(), onChipsArrived);
    _onOwnSeatMoved = ownProfile->Repositioned.Subscribe([this] { LetChipsFlyToOwnSeat(); });
}

void GameContext::LetChipsFlyToOwnSeat() const {
    const engine::Vec3 place = _profiles[Bottom]->GetPosition();
    _timeBonusManager->SetParticleTargetPosition(place);
    if (const auto screen = std::dynamic_pointer_cast<IBasicGameController>(Get<BaseGameController>()))
        screen->SetBottomControllerPosition(place);
}

GameContext::TableItems GameContext::Items() const {
    const std::shared_ptr<BasicPlayerRackController> ownRack = TryGet<BasicPlayerRackController>();
    const std::shared_ptr<BasicPlayerStack> ownStack = TryGet<BasicPlayerStack>();
    return {{ownRack ? std::shared_ptr<Rack>(ownRack) : Get<BasicBottomRackController>(),
             Get<BasicRightRackController>(), Get<BasicTopRackController>(), Get<BasicLeftRackController>()},
            {Get<BasicBottomRightStackController>(), Get<BasicTopRightStackController>(),
             Get<BasicTopLeftStackController>(),
             ownStack ? std::shared_ptr<StackPile>(ownStack) : Get<BasicBottomLeftStackController>()}};
}

std::shared_ptr<RemotePlayerPool> GameContext::Pool() const { return TryGet<RemotePlayerPool>(); }

void GameContext::WireRacksAndStacks(const TableItems& items) {
    for (std::size_t i = 0; i < TableCount; ++i) {
        items.Racks[i]->SetStackPile(items.Stacks[i]);
        items.Stacks[i]->SetRack(items.Racks[(i + 1) % TableCount]);    // the next player draws from there
    }
}

void GameContext::WirePool(const TableItems& items) const {
    const auto pool = Pool();
    for (const auto& rack : items.Racks) pool->AddRack(rack);
    pool->SetStackPile(items.Stacks[Bottom]);
    if (const auto ownPool = std::dynamic_pointer_cast<BasicPlayerPool>(pool))
        ownPool->SetBasicPlayerRackView(items.Racks[Bottom]);
}

engine::Task<> GameContext::ReArrangeAllGameItemConnections() {
    if (!_gameInitializeTask) co_return;    // the table isn't built yet, and will be built for a seated player
    co_await *_gameInitializeTask;
    if (IsDisposed()) co_return;
    if (!_activeGameModel->AmISpectator() && !TryGet<BasicPlayerRackController>()) {
        co_await ReplaceWatchersItems();
        if (IsDisposed()) co_return;
    }

    const auto& ownProfile = _profiles[Bottom];
    ownProfile->SetUserType(_activeGameModel->AmISpectator());
    const TableItems items = Items();
    for (const Place place : {Left, Top, Right, Bottom}) {
        Rack& rack = *items.Racks[place];
        rack.Index = SeatAt(place);
        if (auto* remote = dynamic_cast<RemoteRack*>(&rack)) remote->RearrangeRack();
        if (!_activeGameModel->AmISpectator()) _profiles[place]->SetTableBackendPosition(SeatAt(place));
    }
    if (_activeGameModel->GameType == ActiveGameModel::GameMode::Default) LetChipsFlyToOwnSeat();
    WireRacksAndStacks(items);
}

// The answers of the server wait until the new items are there.
engine::Task<> GameContext::ReplaceWatchersItems() {
    Get<BasicBottomRackController>()->Dispose();
    Get<BasicBottomLeftStackController>()->Dispose();
    Get<RemotePlayerPool>()->Dispose();
    const auto remoteLayer = ServiceLocator->Require<IRemoteLayer>();
    remoteLayer->Pause();
    std::exception_ptr error;
    try {
        co_await WhenAll(ShowPlayersItems());
        if (IsDisposed()) co_return;    // the next context resumes the answers
        const TableItems items = Items();
        WireRacksAndStacks(items);
        WirePool(items);
    } catch (...) { error = std::current_exception(); }
    remoteLayer->Resume();
    if (error) std::rethrow_exception(error);
}

void GameContext::Dispose() {
    BaseContext::Dispose();
    _timeBonusManager->DestroyView();
    _tilePool->Dispose();
}

void GameContext::OnContextBack() {
    if (const auto screen = Get<BaseGameController>()) screen->OnLeaveTablePressed();
}

}    // namespace Tessaro
