#pragma once
#include <vector>

#include "engine/ui/text.h"

namespace Tessaro {

// Gives texts that shrink to fit one size: that of the smallest among those that are shown.
class TextSizeSynchronizer : public engine::Component {
public:
    void SyncManually();    // after code changed the texts
    void OnLanguageChanged() { SyncManually(); }

    void Describe(engine::Fields& fields) override;
    void OnCreated() override;
    void OnEnabled() override { SyncManually(); }
    void OnDisabled() override { StopRoutine(_adjustment); }

private:
    engine::Routine Adjust();

    std::vector<engine::Ref<engine::Text>> texts;
    engine::RoutineId _adjustment;
    engine::Subscription _onLanguage;
};

}    // namespace Tessaro
