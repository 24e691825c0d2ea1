#pragma once
#include "engine/base/format.h"
#include "server_link/models/UserModel.h"
#include "shell/utils/Util.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/analytics.h"

namespace tests {

using namespace Tessaro;
using Util::Localized;

// The whole client, with what it counts written down.
class HomeTest : public WholeClientTest {
protected:
    static constexpr char Message[] = "BasicPopupView/Popup/Message/Text";
    static constexpr char Left[] = "BasicPopupView/Popup/Buttons/Left", Right[] = "BasicPopupView/Popup/Buttons/Right";

    HomeTest() { Replace<ITrackService>(_tracks); }

    static const Node* Home() { return &TheOnly("MainView"); }
    static const Node* Hud() { return &TheOnly("HudView"); }

    // Those of one counter since the last call, as "kingdom/phylum/class/family".
    std::vector<std::string> TakeCounts(const std::string& counter) {
        std::vector<std::string> counts;
        std::erase_if(_tracks->events, [&](const AnalyticsEvent& event) {
            if (event.Counter != counter) return false;
            counts.push_back(engine::Format("{0}/{1}/{2}/{3}", event.Kingdom.value_or(""), event.Phylum.value_or(""),
                                            event.Class.value_or(""), event.Family.value_or("")));
            return true;
        });
        return counts;
    }

    // In the log so far.
    int LinesWith(const std::string& text) const {
        const std::string log = Log();
        int lines = 0;
        for (auto at = log.find(text); at != log.npos; at = log.find(text, at + 1)) ++lines;
        return lines;
    }

private:
    const std::shared_ptr<fakes::Tracks> _tracks = std::make_shared<fakes::Tracks>();
};

}    // namespace tests
