#pragma once

namespace dev_scenarios {

// A person on the way to a table, with one finger: accepts the terms, signs in as a guest, and answers or closes what
// pops up. Only buttons that nothing covers are pressed.
class ScriptedVisitor {
public:
    void Step();    // before each frame

private:
    double _restsUntil = 0;
};

}    // namespace dev_scenarios
