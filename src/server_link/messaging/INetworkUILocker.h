#pragma once

namespace Tessaro {

// Keeps the screen covered between a few requests and their answers.
struct INetworkUILocker {
    virtual ~INetworkUILocker() = default;
    virtual void SetRequest(int requestCommand) = 0;
    virtual void SetResponse(int responseCommand) = 0;
    virtual void SetError(int responseCommand) = 0;    // the answer carries an error code
    virtual void OnDisconnected() = 0;
};

}    // namespace Tessaro
