#pragma once
#include <map>
#include <optional>
#include <string>

namespace standin {

struct Assignment {
    std::string variant = "A";
    std::map<std::string, std::string> variables = {};
};

// The experiments that every player is in. A file has them as
//
//     {"fortune_wheel_experiment": {"variant": "A", "variables": {"IsActive": "true"}}}
//
// and may hold comments. What is assigned in code overrides the file.
class ExperimentList {
public:
    explicit ExperimentList(std::string file) : _file(std::move(file)) {}    // empty: none

    void Assign(const std::string& experiment, std::optional<Assignment> assignment);    // none: nobody is in it
    std::map<std::string, Assignment> Current() const;    // reads the file anew; throws when it is broken

private:
    const std::string _file;
    std::map<std::string, std::optional<Assignment>> _assigned;
};

}    // namespace standin
