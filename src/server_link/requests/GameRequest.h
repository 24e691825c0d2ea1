#pragma once
#include "engine/base/value.h"
#include "server_link/requests/IRequest.h"

namespace Tessaro {

// One message to the game server: a command and its parameters, sent in the order they were added.
class GameRequest : public IRequest {
public:
    class Builder;

    explicit GameRequest(int command) : _parameters{{"command", command}} {}
    void SetParameter(const std::string& key, engine::Value value) { _parameters.Set(key, std::move(value)); }
    int Command() const override;
    std::string ToString() const override;

private:
    engine::ValueMap _parameters;
};

class GameRequest::Builder {
public:
    explicit Builder(int command) : _gameRequest(command) {}
    Builder& AddParameter(const std::string& key, engine::Value value);
    GameRequest Build();    // a request with the wrong parameters is logged, and sent all the same

private:
    GameRequest _gameRequest;
};

namespace GameRequestValidator {
// Whether these are the names that a request of this number carries, in their order.
bool Validate(int command, const std::vector<std::string>& parameters);
}    // namespace GameRequestValidator

namespace Ping {
inline constexpr char PingRequest[] = R"({"command":3010})";
}

}    // namespace Tessaro
