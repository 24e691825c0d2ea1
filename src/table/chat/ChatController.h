#pragma once
#include <vector>

#include "shell/screens/BaseController.h"
#include "table/chat/IChat.h"
#include "table/screen/TableScreens.h"

namespace Tessaro {

struct IProfileService;
struct IRequestService;
class ActiveGameModel;
class SettingsModel;
class UserBannedData;
enum class BanType;

// The chat of the table. Its panel is there as long as the table is; opening and closing it slides it in and out.
class ChatController : public BaseController,
                       public IChatListener,
                       public IChatController,
                       public IBackButtonClickable {
public:
    ChatController(IServiceLocator& locator, IContext* context);
    ~ChatController() override { StopListening(); }

    void Hide() override;
    const std::vector<GameChatMessages::Message>& GetMessageList() const override {
        return _gameChatMessages->GetMessages();
    }
    const std::vector<TablePlayerPtr>& GetSpectators() const override;
    bool IsChatActive() const override;
    void SendChatMessage(const std::string& text) override;
    void OnCloseButtonPressed() override;
    void OnAndroidBack() override { OnCloseButtonPressed(); }

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { StopListening(); }
    void OnViewShown() override { _chatView->SetActive(true); }

private:
    void StopListening();
    void AddMessage(const GameChatMessages::Message& message);
    static GameChatMessages::Message CreateSystemMessage(std::string text);
    void OnBanDataReceived(BanType type, const std::string& message);
    void OnPlayerJoined(const TablePlayer& player);
    void OnPlayerLeftTable();
    std::string GetChatLogs() const;

    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<UserBannedData> _userBannedData;
    const std::shared_ptr<IProfileService> _profileService;
    const std::shared_ptr<SettingsModel> _settingsModel;
    const std::shared_ptr<GameChatMessages> _gameChatMessages;
    const std::shared_ptr<IRequestService> _requestService;
    engine::Ref<IChatView> _chatView;
    engine::Subscriptions _subscriptions;
};

}    // namespace Tessaro
