#pragma once
#include <map>

#include "engine/scene/node.h"

namespace dev_scenarios {

// A person on the way to a table, with one finger: accepts the terms, signs in as a guest, and answers or closes what
// pops up. Only buttons that nothing covers are pressed.
//
// No popup of the menu is known by name. On whatever covers "Play Now", buttons called Close, Ok and the like are tried
// first, then the others, and last the popup itself.
class ScriptedVisitor {
public:
    // Call one of these before each frame.
    void Step();
    bool StepToTable();    // also presses "Play Now", and then says true
    void StepAtTable();    // closes what covers the table, but only by a button named Close, Ok or the like

    static bool SeesPlayNow();

private:
    bool IsResting();
    bool GetOn();    // false when there is nothing to press
    bool Dismiss(const engine::Node* cover, bool triesEverything);

    double _restsUntil = 0;
    engine::Ref<const engine::Node> _popup;         // the last one in the way
    std::map<const engine::Node*, int> _presses;    // on each button of _popup
};

}    // namespace dev_scenarios
