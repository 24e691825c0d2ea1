#include "ads/game/AdmobModel.h"
#include "app/Register.h"
#include "app/startup/Steps.h"
#include "lobby/models/Announcements.h"
#include "lobby/models/FeedbackModel.h"
#include "lobby/models/LevelUpModel.h"
#include "lobby/models/RoomModel.h"
#include "lobby/models/SettingsModel.h"
#include "lobby/models/TableFilter.h"
#include "server_link/models/UserModel.h"
#include "shell/screens/ThemeModel.h"
#include "social/models/KovelaErrorModel.h"
#include "social/models/LoyaltyModels.h"
#include "social/models/Top100Model.h"
#include "social/models/TournamentInfoModel.h"
#include "social/models/TournamentLobbyModel.h"
#include "social/models/TournamentOffersModel.h"
#include "store/models/CampaignModels.h"
#include "store/models/DailyBonusData.h"
#include "store/models/InvitedUsersList.h"
#include "store/models/PaymentInfoModel.h"
#include "store/models/PostPurchaseData.h"
#include "store/models/ProductsData.h"
#include "store/models/PromotionModels.h"
#include "store/models/StoreData.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"
#include "table/model/ServerConfigModel.h"
#include "web_api/models/SessionModel.h"
#include "web_api/models/TosPpModel.h"
#include "web_api/models/UserBannedData.h"
#include "web_api/models/VantorModel.h"

namespace Tessaro {

void CreateModels(IServiceLocator& locator) {
    Register<UserModel>(locator);
    Register<VantorModel>(locator);
    Register<TosPpModel>(locator);
    Register<RoomModelList>(locator);
    Register<FeedbackModel>(locator);
    Register<UserBannedData>(locator);
    Register<ActiveGameModel>(locator);
    Register<ProductsData>(locator);
    Register<DailyBonusData>(locator);
    Register<CampaignModel>(locator);
    Register<CurrentRoomModel>(locator);
    Register<TableFilterOptions>(locator);
    Register<SettingsModel>(locator);
    Register<TournamentInfoModel>(locator);
    Register<TournamentLobbyModel>(locator);
    Register<TournamentOffersModel>(locator);
    Register<PostPurchaseData>(locator);
    Register<LoyaltyInfoModel>(locator);
    Register<LoyaltyUserModel>(locator);
    Register<StoreData>(locator);
    Register<AdmobModelList>(locator);
    Register<ThemeModel>(locator);
    Register<PaymentInfoModel>(locator);
    Register<Announcements>(locator);
    Register<LevelUpModel>(locator);
    Register<WatchAdVaroModel>(locator);
    Register<GameChatMessages>(locator);
    Register<Top100Model>(locator);
    Register<PreviousTop100Model>(locator);
    Register<KovelaErrorModel>(locator);
    Register<InviteVaroModel>(locator);
    Register<InvitedUsersList>(locator);
    Register<ShownPopupList>(locator);
    Register<SessionModel>(locator);
    Register<ServerConfigModel>(locator);
}

}    // namespace Tessaro
