#pragma once
#include "shell/contexts/IContextInitializer.h"
#include "shell/contexts/ITransitionManager.h"

namespace Tessaro {

struct ITransitionController;
class UserModel;

// Switches between the Login, Menu and Game contexts: ends the old one's services, makes the new one's, then the new
// context and its main screen, behind the curtain unless it is Login. A newer switch stops one that is under way. A
// failed switch leads to the login screen; if that fails too, the program ends.
class TransitionManager : public ITransitionManager, public engine::TaskOwner {
public:
    // Call it once the ITransitionController is registered.
    void Initialize(MasterServiceLocator& masterServiceLocator, ContextMakers contextMakers);
    void Switch(ContextInitializerType type) override;
    bool IsSwitching() const override { return _reached != _switches; }
    // At the end of the program. The context's controllers hold this manager, so neither would be freed.
    void ReleaseContext() { _currentContext.reset(); }

private:
    engine::Task<> Run(ContextInitializerType type, int number);
    engine::Task<> ChangeContext(ContextInitializerType type, int number, bool& isShown);
    engine::Task<> CoverScreen();
    void UncoverScreen();
    void EndContext();
    engine::Task<> KeepForThisFrame(std::shared_ptr<IContext> context);
    std::optional<engine::Task<>> StartContext(ContextInitializerType type, int number);

    MasterServiceLocator* _masterServiceLocator = nullptr;
    ContextMakers _contextMakers;
    std::shared_ptr<ITransitionController> _transitionController;
    std::shared_ptr<UserModel> _userModel;
    std::shared_ptr<IServiceLocator> _currentContextServiceLocator;    // none before the first switch
    std::shared_ptr<IContext> _currentContext;                         // the old one, until the screen is covered
    int _switches = 0, _reached = 0;    // numbers of the newest switch, and of the newest that made its context
};

}    // namespace Tessaro
