/*
 * Stands in for the server connection without any network: sending, connecting, pausing and the
 * like leave an entry in `calls` in the order they came. The other direction is in the test's
 * hands, which raises the events and sets the values that the two getters return.
 */
#pragma once
#include <string>
#include <vector>

#include "server_link/messaging/IRemoteLayer.h"
#include "server_link/requests/IRequest.h"

namespace fakes {

// A connection that does what it is told, and writes down what is asked of it.
class RemoteLayer : public Tessaro::IRemoteLayer {
public:
    std::vector<std::string> calls;
    // Grows in step with `texts`, one entry for each Send, so the same index in both means the
    // same request. `calls` has other entries in between.
    std::vector<int> commands;         // of the requests that were sent
    std::vector<std::string> texts;    // their JSON
    bool isServerHeard = false;
    double answerTime = 0;

    void RaiseDisconnected() { OnDisconnected.Raise(); }
    void RaiseConnectionFailed() { OnConnectionFailed.Raise(); }
    void RaiseSlowConnection() { OnSlowConnection.Raise(); }

    void OnResponseReceived(const std::shared_ptr<Tessaro::IResponseCommand>&, int, const std::string&) override {}
    void OnServiceConnected() override {}
    void OnServiceDisconnected() override {}
    void OnServiceConnectionFailed() override {}
    void OnPingSent(engine::TimeSpan) override {}
    void Send(const Tessaro::IRequest& request) override {
        calls.push_back("Send");
        commands.push_back(request.Command());
        texts.push_back(request.ToString());
    }
    void Connect(const Tessaro::GameServer&) override { calls.push_back("Connect"); }
    void Disconnect(bool isUserLoggedOut) override {
        calls.push_back(isUserLoggedOut ? "Disconnect, logged out" : "Disconnect");
        // Raised after the entry is written, so a listener that looks at `calls` finds it there. A
        // logout raises nothing.
        if (!isUserLoggedOut) OnDisconnected.Raise();
    }
    void Pause() override { calls.push_back("Pause"); }
    void Resume() override { calls.push_back("Resume"); }
    void Reset() override { calls.push_back("Reset"); }
    void ForceReconnect() override { calls.push_back("ForceReconnect"); }
    bool IsServerHeard() const override { return isServerHeard; }
    double AnswerTime() const override { return answerTime; }

protected:
    // The listener is dropped and the subscription is empty, so no response gets to it through
    // this class.
    engine::Subscription AddListener(std::type_index, std::function<void(const Tessaro::IResponse&)>) override {
        return {};
    }
};

}    // namespace fakes
