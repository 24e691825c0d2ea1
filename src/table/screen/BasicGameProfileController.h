#pragma once
#include "shell/screens/BaseController.h"
#include "table/model/ActiveGameModel.h"
#include "table/screen/IBasicGameProfile.h"

namespace Tessaro {

struct IAudioController;
struct IFacebookService;
struct IGiftAnimationController;
struct IGiftSpriteProvider;
struct IProfileService;
struct IProfileViewDataBuilder;
struct IRequestService;
struct IVibrationService;
struct LoyaltyUserModel;
class PostPurchaseData;
class SettingsModel;
class UserModel;
enum class ProfileDataBuildType;

// One of the four seats on the screen. It shows whoever sits at its position of the server's table.
class BasicGameProfileController : public BaseController,
                                   public IBasicGameProfileListener,
                                   public IBasicGameBottomProfileController,
                                   public IBasicGameRightProfileController,
                                   public IBasicGameTopProfileController,
                                   public IBasicGameLeftProfileController {
public:
    static constexpr float DefaultStartTime = 33, DefaultTurnTime = 30;    // seconds: from the deal, and from a discard

    BasicGameProfileController(IServiceLocator& locator, IContext* context, ViewName viewName,
                               int playerBackendPosition);

    void OnInviteButtonPressed() override;
    void OnSitButtonPressed() override;
    void OnPlayerDetailButtonPressed() override;
    void OnGiftButtonPressed() override;
    void OnLastFiveSeconds() override;
    void OnRepositioned() override { Repositioned.Raise(); }
    void SetTableBackendPosition(int position) override;
    void OnCoinPurchaseAnimationCompleted(std::int64_t amount) override;
    void SetUserType(bool isSpectator) override;
    void GetOnTimeBonusAnimationEnded() override;
    engine::Vec3 GetPosition() const override;

    engine::Event<> Repositioned;

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _profileView = {}; }

private:
    void Subscribe();
    void PrepareAndFillUiStuff();
    void SeatPlayer(const TablePlayerPtr& player, const ActiveGameModel::GiftTask& giftTask = {});
    TablePlayer& BuildTablePlayer(TablePlayer& player) const;
    engine::Task<> ShowGift(TablePlayerPtr player, ActiveGameModel::GiftTask giftTask);
    void PrepareViewState();
    void PrepareTimer(int position, float seconds);
    void StartTimer();
    void OpenProfile(ProfileDataBuildType type);

    void OnPlayerJoined(const TablePlayerPtr& player, const ActiveGameModel::GiftTask& giftTask);
    void OnPlayerLeft(const TablePlayer& player);
    void OnTurnChanged(const std::string& userId);
    void OnGameStart();
    void OnGameEnd();
    void EndTurn();

    bool IsHere(const TablePlayerPtr& player) const { return player && player->Position == _playerBackendPosition; }
    bool Holds(const std::string& userId) const { return IsHere(_activeGameModel->GetPlayerFromUserId(userId)); }
    bool IsOwnSeat() const;

    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IFacebookService> _facebookService;
    const std::shared_ptr<IAudioController> _audioController;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<IGiftAnimationController> _giftAnimationController;
    const std::shared_ptr<IProfileViewDataBuilder> _profileViewDataBuilder;
    const std::shared_ptr<IGiftSpriteProvider> _giftSpriteProvider;
    const std::shared_ptr<PostPurchaseData> _postPurchaseData;
    const std::shared_ptr<IVibrationService> _vibrationService;
    const std::shared_ptr<IRequestService> _requestService;
    const std::shared_ptr<SettingsModel> _settingsModel;
    const std::shared_ptr<LoyaltyUserModel> _loyaltyUserModel;

    const ViewName _viewName;
    engine::Ref<IBasicGameProfileView> _profileView;
    int _playerBackendPosition;
    TablePlayerPtr _player;    // none while the seat is free
};

}    // namespace Tessaro
