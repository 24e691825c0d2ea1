#pragma once
#include "shell/screens/BaseController.h"
#include "table/chat/ChatBubble.h"

namespace Tessaro {

struct IGiftAnimationController;
class ActiveGameModel;

struct ISpectatorChatBubble {
    virtual ~ISpectatorChatBubble() = default;
};

// What spectators say: they share one bubble, and their gifts start there.
class SpectatorBubbleController : public BaseController, public ISpectatorChatBubble {
public:
    SpectatorBubbleController(IServiceLocator& locator, IContext* context);

protected:
    engine::Task<> LoadView() override;
    void OnViewLoaded() override;
    void OnViewUnloadStarted() override { _chatBubble = {}; }

private:
    const std::shared_ptr<ActiveGameModel> _activeGameModel;
    const std::shared_ptr<IGiftAnimationController> _giftAnimationController;
    engine::Ref<ChatBubble> _chatBubble;
};

}    // namespace Tessaro
