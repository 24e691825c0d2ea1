#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace standin {

// The phone's Facebook SDK with a practice account, behind the native bridge for as long as it lives. It shows no
// dialogs: the person agrees to everything, unless the script says otherwise. Main thread only.
class FacebookSdk {
public:
    enum class Outcome { Done, Cancelled, Failed, NoResult };
    struct Person {
        std::int64_t id;
        std::string firstName, lastName;

        std::string Name() const { return firstName + " " + lastName; }
    };

    struct State {
        Person account{100001, "Deniz", "Kaya"};
        std::vector<Person> friends{{100002, "Elif", "Demir"},
                                    {100003, "Mert", "Aydın"},
                                    {100004, "Zeynep", "Şahin"},
                                    {100005, "Can", "Öztürk"}};
        std::string currency = "TRY";
        std::vector<std::string> declinedPermissions;
        std::string paymentResult = R"({"cancelled":true})";    // of the canvas's payment dialog
        std::deque<Outcome> script;                             // for the next asynchronous calls, one each

        bool isInitialized = false;
        int activations = 0;
        std::string accessToken;    // empty while nobody is logged in
        std::vector<std::string> permissions;
    };

    FacebookSdk();
    ~FacebookSdk();
    FacebookSdk(const FacebookSdk&) = delete;

    State& Phone() { return *_state; }

private:
    const std::shared_ptr<State> _state = std::make_shared<State>();
};

}    // namespace standin
