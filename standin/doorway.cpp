/*
 * Shows a row of buttons that switch between the login, menu and game contexts. OpenDoorway
 * registers the remote layer and adds the component, whose OnStart then loads the view and wires
 * each button to the transition manager. Every change of context refreshes all the buttons.
 */
#include "standin/doorway.h"

#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "server_link/models/UserModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/ui/UiButton.h"
#include "standin/remote_layer.h"

namespace standin {

using enum Tessaro::ContextInitializerType;

class Doorway : public engine::Component {
public:
    explicit Doorway(Tessaro::MasterServiceLocator& masterLocator) : _masterLocator(masterLocator) {}

    void OnStart() override {    // when all services are there
        const auto view = engine::LoadView("Doorway", engine::scenes.Find("MainScene/Bottom"));
        const auto transitionManager = _masterLocator.Get<Tessaro::ITransitionManager>(Master);
        const auto user = _masterLocator.Get<Tessaro::UserModel>(Master);
        for (const auto place : {Login, Menu, Game}) {
            // The enumerator's name is also the node's name, as in "Frame/Places/Menu", so
            // renaming either breaks the lookup.
            const engine::Ref<Tessaro::UiButton> button =
                view->Find("Frame/Places/" + engine::EnumName(place))->Get<Tessaro::UiButton>();
            // Captures by value, because the subscriptions outlive the locals of OnStart.
            const auto showWhereWeAre = [=] {
                // Disables the button of the current context. The cast needs both enumerations to
                // give a place the same number.
                button->SetInteractable(user->CurrentContext != static_cast<Tessaro::ContextType>(place));
            };
            showWhereWeAre();
            _subscriptions.push_back(
                transitionManager->OnContextChanged.Subscribe([=](Tessaro::IContext&) { showWhereWeAre(); }));
            _subscriptions.push_back(button->AddOnClickListener([=] { transitionManager->Switch(place); }));
        }
    }

private:
    Tessaro::MasterServiceLocator& _masterLocator;
    std::vector<engine::Subscription> _subscriptions;
};

void OpenDoorway(Tessaro::MasterServiceLocator& masterLocator) {
    // Nobody signs in on this way, and the places would ask to connect again.
    masterLocator.Add<Tessaro::IRemoteLayer>(Master, std::make_shared<RemoteLayer>());
    engine::Node::Make("Doorway")->Add<Doorway>(masterLocator);
}

}  // namespace standin
