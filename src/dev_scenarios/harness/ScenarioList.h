#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "dev_scenarios/harness/Scenario.h"

// A member function for ScenarioList::Add, under its own name.
#define SCENARIO(Class, Name) {#Name, &Class::Name}

namespace dev_scenarios {

struct ScenarioClass {
    struct Entry {
        std::string name;    // "Class.Scenario"
        std::function<void(Scenario&)> play;
    };
    std::string name;
    std::function<std::unique_ptr<Scenario>()> make;
    std::vector<Entry> scenarios;
};

class ScenarioList {
public:
    template <class T> struct Member {
        const char* name;
        void (T::*play)();
    };
    template <class T> void Add(const std::string& name, const std::vector<Member<T>>& members) {
        ScenarioClass& added = _classes.emplace_back(name, [] { return std::make_unique<T>(); });
        for (const Member<T>& member : members)
            added.scenarios.emplace_back(name + "." + member.name, [play = member.play](Scenario& scenario) {
                (static_cast<T&>(scenario).*play)();
            });
    }

    const std::vector<ScenarioClass>& Classes() const { return _classes; }
    ScenarioList Called(const std::string& name) const;    // "Class", "Scenario" or "Class.Scenario"
    std::string Names() const;                             // one a line

private:
    std::vector<ScenarioClass> _classes;
};

}    // namespace dev_scenarios
