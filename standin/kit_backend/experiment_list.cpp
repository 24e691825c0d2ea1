/*
 * Works out which experiments players are in: Current reads the file, if there is one, then lays
 * the assignments made in code over it.
 */
#include "standin/kit_backend/experiment_list.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "standin/wire/json.h"

namespace standin {
namespace {

// The handler around the whole body adds the file's name to JSON errors, whether from parsing or
// from a value of the wrong type.
std::map<std::string, Assignment> ReadExperiments(const std::string& file) try {
    constexpr bool throws = true, skipsComments = true;
    std::ifstream input(file);
    if (!input) throw std::runtime_error("can't read " + file);
    const Json experiments = Json::parse(input, nullptr, throws, skipsComments);
    std::map<std::string, Assignment> assignments;
    for (const auto& [name, entry] : experiments.items()) {
        Assignment& assignment = assignments[name];
        assignment.variant = entry.value("variant", assignment.variant);
        const Json variables = entry.value("variables", Json::object());
        // Variables are kept as text: true becomes "true" and 3 becomes "3". Strings are taken as
        // they are, since dump would put quotes around them.
        for (const auto& [variable, value] : variables.items())
            assignment.variables[variable] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    return assignments;
} catch (const Json::exception& error) { throw std::runtime_error(file + ": " + error.what()); }

}    // namespace

void ExperimentList::Assign(const std::string& experiment, std::optional<Assignment> assignment) {
    _assigned[experiment] = std::move(assignment);
}

std::map<std::string, Assignment> ExperimentList::Current() const {
    auto current = _file.empty() ? std::map<std::string, Assignment>() : ReadExperiments(_file);
    for (const auto& [name, assignment] : _assigned) {
        // An assignment replaces the file's entry whole, variables included. An empty one removes
        // it.
        if (assignment) current[name] = *assignment;
        else current.erase(name);
    }
    return current;
}

}    // namespace standin
