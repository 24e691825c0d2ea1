/*
 * Keeps the text of sent requests and the registered factories, and otherwise stays idle.
 */
#pragma once
#include <string>
#include <vector>

#include "server_link/messaging/ISocketService.h"

namespace fakes {

struct SocketService : Tessaro::ISocketService {
    std::vector<std::string> Sent;
    std::vector<Tessaro::IResponseFactory*> Factories;

    // No result is set here, so whoever waits for the connection gets neither true nor false.
    engine::Task<bool> Connect(const Tessaro::GameServer&) override { return engine::TaskSource<bool>().Task(); }
    void Disconnect() override {}
    void ForceReconnect() override {}
    bool IsServerHeard() const override { return false; }
    void Send(const Tessaro::IRequest& request) override { Sent.push_back(request.ToString()); }
    void SetRemoteLayerListener(const std::shared_ptr<Tessaro::IRemoteLayer>&) override {}
    void AddResponseFactory(Tessaro::IResponseFactory& factory) override { Factories.push_back(&factory); }
    // Takes out every entry of this factory, even if it was added twice.
    void RemoveResponseFactory(Tessaro::IResponseFactory& factory) override { std::erase(Factories, &factory); }
};

}    // namespace fakes
