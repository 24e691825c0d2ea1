#pragma once
#include <fmt/format.h>

#include "engine/ui/text.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Util.h"
#include "tests/support/client/whole_client_fixture.h"
#include "tests/support/fakes/analytics.h"

namespace tests {

// The whole client, with what it counts written down.
class SocialTest : public WholeClientTest {
protected:
    static constexpr std::int64_t Deniz = 100001, Elif = 100002;    // the practice account, and a Facebook friend of it

    SocialTest() { Replace<Tessaro::ITrackService>(tracks); }

    // From a guest's home screen, by the friends screen's button.
    void SwitchToFacebook() {
        Press("LeftButtons/Friends");
        Press("Guest/Words/Action");
        WaitUntil([&] { return !World().Backend().Requests("mobile_login.php").back().Value("access_token").empty(); });
        SignIn();
        ClosePopups();
    }

    // The first node of that path in which these words are shown.
    static Node* Showing(std::string_view path, const std::string& words) {
        for (Node* node : FindAll(path))
            for (const auto* text : node->GetAllInChildren<engine::Text>())
                if (text->IsActive() && text->GetText() == words) return node;
        return nullptr;
    }
    static bool CanPress(std::string_view path, const Node* top = nullptr) {
        return TheOnly(path, top).Get<Tessaro::ButtonBase>()->IsInteractable();
    }
    void PressTwice(Node& button) {
        for (int press = 0; press < 2; ++press) engine::input.Click(button);
        WaitUntil([] { return engine::input.IsIdle(); });
        Wait(1);
    }

    // "counter class family" of each count with that phylum.
    std::vector<std::string> Counts(const std::string& phylum) const {
        std::vector<std::string> lines;
        for (const auto& event : tracks->events)
            if (event.Phylum == phylum)
                lines.push_back(fmt::format("{} {} {}", *event.Counter, *event.Class, *event.Family));
        return lines;
    }

    const std::shared_ptr<fakes::Tracks> tracks = std::make_shared<fakes::Tracks>();
};

}    // namespace tests
