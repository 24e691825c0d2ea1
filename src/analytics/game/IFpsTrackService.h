#pragma once
#include "analytics/state/GamePhase.h"

namespace Tessaro {

struct IFpsTrackService {
    virtual ~IFpsTrackService() = default;
    virtual bool OnStartInteractive() = 0;    // true once a process
    virtual void SetGamePhase(Vantor::Metrics::Analytics::GamePhase phase) = 0;
};

}    // namespace Tessaro
