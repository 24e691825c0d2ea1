#pragma once
#include <vector>

#include "sdk_services/game/IOptimizationService.h"
#include "sdk_services/varo/IVaroService.h"
#include "shell/events/ITimingManager.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {
class IPrefs;
class UserModel;
struct VantorModel;
}    // namespace Tessaro

namespace Tessaro::Optimization {

// Asks the kit for the game's experiments, and keeps the player's last good answer.
class VaroService : public IOptimizationService, public engine::TaskOwner {
public:
    explicit VaroService(IServiceLocator& serviceLocator);

    void StartService() override { QueryVaro(); }
    void RestartService() override { QueryVaro(); }
    std::shared_ptr<const VaroAssignmentResult> GetAssignment(std::string_view assignmentName) const override;
    void LogEvent(const std::string& experiment, VaroEventType type,
                  const engine::JsonMap<std::string>& variables) override;

    // What the age gate found out; none before it has asked.
    Vantor::Orvik::Services::Varo::VaroAttributes Attributes() const;

private:
    using AssignmentsResult = Vantor::Orvik::Services::Varo::AssignmentsResult;

    void QueryVaro();
    engine::Task<> TakeAnswer(engine::Task<AssignmentsResult> query);
    void RetryLater(const std::string& reason);
    void LogAssignments() const;

    const std::shared_ptr<ITimingManager> _timingManager;
    const std::shared_ptr<UserModel> _userModel;
    const std::shared_ptr<VantorModel> _vantorModel;
    const std::shared_ptr<IPrefs> _prefs;
    const std::shared_ptr<Vantor::Orvik::Services::Varo::IVaroService> _varoService;
    Vantor::Orvik::Services::Common::Kesh _player;    // whose experiments were last requested
    AssignmentsResult::Map _assignments;              // of _player
    std::vector<engine::DelayedCall> _retries;        // all so far: their number is limited
};

}    // namespace Tessaro::Optimization
