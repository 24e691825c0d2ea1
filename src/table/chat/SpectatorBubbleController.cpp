#include "table/chat/SpectatorBubbleController.h"

#include "shell/utils/Constants.h"
#include "social/gifts/GiftPlacement.h"
#include "social/gifts/IGiftAnimationController.h"
#include "table/model/ActiveGameModel.h"
#include "table/model/ChatMessageModel.h"

namespace Tessaro {

SpectatorBubbleController::SpectatorBubbleController(IServiceLocator& locator, IContext* context)
    : BaseController(locator, context)
    , _activeGameModel(locator.Require<ActiveGameModel>())
    , _giftAnimationController(locator.Require<IGiftAnimationController>()) {}

engine::Task<> SpectatorBubbleController::LoadView() {
    return TakeView(ViewGenerator->GetViewInWorld<ChatBubble>(ViewName::SpectatorBubble),
                    [this](const engine::Ref<ChatBubble>& view) {
                        _chatBubble = view;
                        view->GetNode().SetActive(false);
                        OnViewCreated(view);
                        auto& placement = *view->GetNode().Get<GiftPlacement>();
                        placement.Id = std::to_string(Constants::TablePlayer::SpectatorPosition);
                        _giftAnimationController->AddGiftPlacement(&placement);
                    });
}

void SpectatorBubbleController::OnViewLoaded() {
    WhileLoaded(_activeGameModel->OnShowChatBubble, [this](const std::shared_ptr<ChatMessageModel>& message,
                                                           const std::function<void()>& onChatBubbleRemoved) {
        if (message->IsSpectatorMessage()) _chatBubble->ShowBubble(message->Content, onChatBubbleRemoved);
    });
}

}    // namespace Tessaro
