#pragma once
#include <vector>

#include "engine/async/task.h"
#include "shell/screens/BasicPopupController.h"

namespace Tessaro {

// Keeps the message popups of the application. All of them end with a change of environment, and most with a game.
class BasicPopupManager : public IBasicPopupManager, public IClearable, public engine::TaskOwner {
public:
    explicit BasicPopupManager(IServiceLocator& locator);
    void CreateBasicPopup(const std::shared_ptr<BasicPopupModel>& model, bool disposeLastPopup) override;
    void EndBasicPopup(const std::string& uniqueId) override;
    void SetContext(IContext& context);
    void Dispose() override;
    void Clear() override { Dispose(); }    // a popup that follows the player is for nobody else

private:
    struct Popup {
        std::shared_ptr<BasicPopupController> controller;
        engine::Subscription onDisposed;
    };
    engine::Task<> Prepare(std::shared_ptr<BasicPopupController> controller, bool disposeLastPopup);
    std::vector<std::shared_ptr<BasicPopupController>> AllPopups() const;
    void EndThose(const std::function<bool(const BasicPopupModel&)>& areMeant);
    void OnPopupDisposed(const BasicPopupController& controller);

    const std::shared_ptr<IServiceLocator> _serviceLocator;
    ContextLink _context;                         // that of new popups
    std::vector<Popup> _preparingPopups;          // their view is on its way
    std::vector<Popup> _basicPopupControllers;    // the newest one first
    std::vector<std::string> _basicPopupUniqueIds;
    engine::Subscription _onContextChanged, _onGameEnd;
};

}    // namespace Tessaro
