/*
 * Keeps a request as an ordered value map, with the command as one entry among the parameters, and
 * writes it out as JSON.
 */
#include "server_link/requests/GameRequest.h"

#include <cstdlib>

#include "engine/json/json.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

// The dereference relies on the constructor, which puts the command in as a number.
int GameRequest::Command() const { return *_parameters.Find("command")->As<std::int32_t>(); }

std::string GameRequest::ToString() const { return engine::WriteJson(_parameters); }

GameRequest::Builder& GameRequest::Builder::AddParameter(const std::string& key, engine::Value value) {
    _gameRequest.SetParameter(key, std::move(value));
    return *this;
}

// Moves the request out, so a builder is good for one Build.
GameRequest GameRequest::Builder::Build() {
    const int command = _gameRequest.Command();
    std::vector<std::string> names;
    for (const auto& [name, value] : _gameRequest._parameters)
        if (name != "command") names.push_back(name);
    if (!GameRequestValidator::Validate(command, names))
        Logger::Info("Game Request {0} missing or wrong parameters!", command);
    // Done after the check, so the lookup still sees the negative number: -5 is looked up, 5 is
    // sent.
    if (command < 0) _gameRequest.SetParameter("command", std::abs(command));    // below 0 it is not validated
    return std::move(_gameRequest);
}

}    // namespace Tessaro
