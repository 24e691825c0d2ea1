/*
 * Separates the age gate's view from its controller: settings flow to the view through
 * IAgeGateView, and presses come back through IAgeGateListener.
 */
#pragma once
#include <vector>

#include "shell/screens/IListenedView.h"
#include "web_api/age_gate/IAgeGateService.h"

namespace Tessaro {

struct IAgeGateListener {
    virtual ~IAgeGateListener() = default;
    // The index refers to the list last passed to SetAgeRanges, so that list must not be reordered
    // in between.
    virtual void OnApprovePressed(int rangeIndex) = 0;
    virtual void ChangeState(AgeGateState state) = 0;
    virtual void OnPrivacyButtonPressed() = 0;
    virtual void OnTermsOfServicePressed() = 0;
    virtual void OnDeleteButtonClicked() = 0;
    virtual void OnCustomerServicePressed() = 0;
};

struct IAgeGateView : IListenedView<IAgeGateListener> {
    virtual void SetAgeGateState(AgeGateState state) = 0;
    virtual void SetAgeRanges(const std::vector<RegionalAgeRange>& ranges) = 0;
    virtual void SetTimer(std::int64_t seconds) = 0;    // below 1: the player may choose again
    virtual void SetPlayerId(const std::string& id) = 0;
};

}    // namespace Tessaro
