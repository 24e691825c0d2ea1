#include "shell/screens/BasicPopupManager.h"

#include <algorithm>

#include "shell/contexts/ITransitionManager.h"
#include "table/model/ActiveGameModel.h"

namespace Tessaro {

BasicPopupManager::BasicPopupManager(IServiceLocator& locator)
    : _serviceLocator(locator.shared_from_this())
    , _onContextChanged(locator.Require<ITransitionManager>()->OnContextChanged.Subscribe(
          [this](IContext& context) { SetContext(context); }))
    , _onGameEnd(locator.Require<ActiveGameModel>()->OnGameEnd.Subscribe([this] { Dispose(); })) {}

void BasicPopupManager::CreateBasicPopup(const std::shared_ptr<BasicPopupModel>& model, bool disposeLastPopup) {
    if (const std::string& id = model->UniqueId; !id.empty()) {
        if (std::ranges::find(_basicPopupUniqueIds, id) != _basicPopupUniqueIds.end()) return;
        _basicPopupUniqueIds.push_back(id);
    }
    const auto controller = std::make_shared<BasicPopupController>(*_serviceLocator, _context, model);
    _preparingPopups.push_back({controller, controller->OnDisposed.Subscribe(
                                                [this](BasicPopupController& ended) { OnPopupDisposed(ended); })});
    engine::ReportIfFails(Prepare(controller, disposeLastPopup));
}

engine::Task<> BasicPopupManager::Prepare(std::shared_ptr<BasicPopupController> controller, bool disposeLastPopup) {
    const engine::Task<> showing = controller->Show(nullptr);
    try {
        co_await showing;
    } catch (const std::exception&) { controller->Dispose(); }
    const auto prepared = std::ranges::find(_preparingPopups, controller, &Popup::controller);
    if (prepared == _preparingPopups.end()) co_return;    // ended meanwhile
    Popup popup = std::move(*prepared);
    _preparingPopups.erase(prepared);
    if (disposeLastPopup && !_basicPopupControllers.empty()) {
        const auto last = _basicPopupControllers.front().controller;
        if (!last->BasicPopupModel().IsLasting) last->Dispose();
    }
    _basicPopupControllers.insert(_basicPopupControllers.begin(), std::move(popup));
}

void BasicPopupManager::OnPopupDisposed(const BasicPopupController& controller) {
    std::erase(_basicPopupUniqueIds, controller.BasicPopupModel().UniqueId);
    const auto isEnded = [&](const Popup& popup) { return popup.controller.get() == &controller; };
    std::erase_if(_preparingPopups, isEnded);
    std::erase_if(_basicPopupControllers, isEnded);
}

void BasicPopupManager::SetContext(IContext& context) {
    std::vector<std::shared_ptr<BasicPopupModel>> following;
    for (const auto& popup : AllPopups())
        if (const BasicPopupModel& model = popup->BasicPopupModel(); model.FollowsPlayer)
            following.push_back(std::make_shared<BasicPopupModel>(model));    // the old model loses its buttons
    EndThose([](const BasicPopupModel&) { return true; });
    _context = &context;
    for (const auto& model : following) CreateBasicPopup(model, /*disposeLastPopup=*/false);
}

std::vector<std::shared_ptr<BasicPopupController>> BasicPopupManager::AllPopups() const {
    std::vector<std::shared_ptr<BasicPopupController>> all;
    for (const auto* popups : {&_preparingPopups, &_basicPopupControllers})
        for (const Popup& popup : *popups) all.push_back(popup.controller);
    return all;
}

// Ending one takes it out of its list.
void BasicPopupManager::EndThose(const std::function<bool(const BasicPopupModel&)>& areMeant) {
    for (const auto& popup : AllPopups())
        if (areMeant(popup->BasicPopupModel())) popup->Dispose();
}

void BasicPopupManager::EndBasicPopup(const std::string& uniqueId) {
    EndThose([&](const BasicPopupModel& popup) { return popup.UniqueId == uniqueId; });
}

void BasicPopupManager::Dispose() {
    EndThose([](const BasicPopupModel& popup) { return !popup.IsLasting; });
}

}    // namespace Tessaro
