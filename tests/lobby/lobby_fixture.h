#pragma once
#include <gmock/gmock.h>

#include <sstream>

#include "server_link/messaging/ServerCommands.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/analytics.h"

namespace tests {

// The whole client, with a look at what it sent to the game server and what it counted.
class LobbyFixture : public WholeClientTest {
protected:
    LobbyFixture() { Replace<Tessaro::ITrackService>(_tracks); }

    std::vector<std::string> Sent(int command) const {
        const std::string member = "\"command\":" + std::to_string(command);
        std::vector<std::string> messages;
        std::istringstream log(Log());
        for (std::string line; std::getline(log, line);)
            if (const std::size_t start = line.find(">>> {"); start != line.npos && line.find(member) != line.npos)
                messages.push_back(line.substr(start));
        return messages;
    }

    const std::vector<Tessaro::AnalyticsEvent>& Events() const { return _tracks->events; }
    std::vector<Tessaro::AnalyticsEvent> Counted(const std::string& phylum) const {
        auto events = Events();
        std::erase_if(events, [&](const auto& event) { return event.Phylum != phylum; });
        return events;
    }

private:
    const std::shared_ptr<fakes::Tracks> _tracks = std::make_shared<fakes::Tracks>();
};

}    // namespace tests
