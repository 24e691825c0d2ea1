#include "server_link/transport/TcpSocketHandler.h"

#include "shell/logging/Logger.h"

namespace Tessaro {

void TcpSocketHandler::Connect(Net::TransportFactoryBase& factory, const std::string& host, int port) {
    Disconnect();
    _socket = factory.CreateTransport();
    engine::ReportIfFails(Run(_socket, host, port));
}

void TcpSocketHandler::Disconnect() {
    if (const auto socket = std::exchange(_socket, nullptr)) {
        // Sent before Disconnect. Waiting for the write under way is impossible; it has long gone out, unless the line
        // is stuck.
        if (!_unsent.empty()) engine::ReportIfFails(socket->Write(_unsent));
        socket->Dispose();
    }
    _unsent.clear();
    _isWriting = false;
}

engine::Task<> TcpSocketHandler::Run(Socket socket, std::string host, int port) {
    const auto connecting = socket->Connect(host, port);
    co_await engine::Later();    // the outcome must not come inside Connect
    const auto connected = co_await connecting;
    if (socket != _socket) co_return;
    if (const auto error = connected.ErrorInfo()) {
        Disconnect();
        OnDisconnected.Raise({error->Exception});
        co_return;
    }
    OnConnected.Raise({});
    const auto buffer = std::make_shared<engine::Bytes>(_bufferSize);
    while (socket == _socket) {
        const auto read = co_await socket->Read(buffer, 0, buffer->size());
        if (socket != _socket) co_return;
        if (!read.IsSuccessful() || read.BytesRead < 1) {
            Logger::Error("[TcpSocketHandler]::ReceiveCallback bytes received < 1. Disconnecting");
            Disconnect();    // the heartbeat then ends the silent connection
            co_return;
        }
        OnMessage.Raise({{buffer->begin(), buffer->begin() + read.BytesRead}});
    }
}

void TcpSocketHandler::Send(const engine::Bytes& data) {
    _unsent.insert(_unsent.end(), data.begin(), data.end());
    if (!std::exchange(_isWriting, true)) engine::ReportIfFails(WriteUnsent(_socket));
}

engine::Task<> TcpSocketHandler::WriteUnsent(Socket socket) {
    while (!_unsent.empty()) {
        const engine::Bytes frames = std::exchange(_unsent, {});
        const auto writing = socket->Write(frames);
        co_await engine::Later();
        const auto written = co_await writing;
        if (socket != _socket) co_return;
        if (const auto error = written.ErrorInfo()) {
            Logger::Error("[TcpSocketHandler]::OnSendResult Write failed : {0}", error->Message);
            Disconnect();
            OnDisconnected.Raise({std::make_exception_ptr(std::runtime_error("Write failed"))});
            co_return;
        }
    }
    _isWriting = false;
}

}    // namespace Tessaro
