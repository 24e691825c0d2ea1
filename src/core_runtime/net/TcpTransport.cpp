#include "core_runtime/net/TcpTransport.h"

#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Core::Net {

using engine::Task;
using Tasks::QueloExtensions::Callback;
using Outcome = Util::Result<>;

static constexpr const char* notConnected = "The socket is not connected";

static std::shared_ptr<Util::ErrorInfo<>> Why(std::string message, std::exception_ptr exception = {}) {
    return std::make_shared<Util::ErrorInfo<>>(std::move(message), /*innerError=*/nullptr, std::move(exception));
}
static std::shared_ptr<Util::ErrorInfo<>> WhyDisposed() { return Why("TcpTransport is disposed"); }

// For an operation that can't even begin.
static std::shared_ptr<Util::ErrorInfo<>> WhyRefused(std::string message, const char* obstacle) {
    return Why(std::move(message), std::make_exception_ptr(std::logic_error(obstacle)));
}

bool TcpTransport::IsLive() const { return ErrorHandling::Preconditions::False(IsDisposed(), "disposed"); }

bool TcpTransport::Connected() const { return IsLive() && _client->IsConnected(); }

Task<Outcome> TcpTransport::Connect(const std::string& host, int port) {
    if (!IsLive()) return Task<Outcome>::From(Outcome::Error(WhyDisposed()));
    const std::string server = host + ":" + std::to_string(port);
    // The system would take an empty name for this machine, and cut a port down to 16 bits.
    const char* obstacle = host.empty()                          ? "There is no host"
                           : !std::in_range<std::uint16_t>(port) ? "The port is out of range"
                           : _client->IsConnected()              ? "The socket is connected already"
                                                                 : nullptr;
    if (obstacle)
        return Task<Outcome>::From(
            Outcome::Error(WhyRefused("Exception occurred attempting to connect to " + server, obstacle)));
    return Callback(_client->Connect(host, port), [disposed = _disposed, server](const Task<>& ended) {
        const auto error = ended.Error();
        return *disposed || !error ? Outcome::Success() : Outcome::Error(Why("Error connecting to " + server, error));
    });
}

Task<TransportReadResult> TcpTransport::Read(std::shared_ptr<engine::Bytes> buffer, std::size_t offset,
                                             std::size_t size) {
    if (!IsLive()) return Task<TransportReadResult>::From(TransportReadResult(WhyDisposed()));
    const bool fits = buffer && offset <= buffer->size() && size <= buffer->size() - offset;
    if (!fits || !_client->IsConnected())
        return Task<TransportReadResult>::From(TransportReadResult(
            WhyRefused("Exception occured attempting to read.", fits ? notConnected : "The buffer is too small")));
    return Callback(_client->Read(buffer->data() + offset, size),
                    [disposed = _disposed, buffer, size](const Task<std::size_t>& ended) {
                        const auto error = ended.Error();
                        if (*disposed) return TransportReadResult(0);
                        if (!error) return TransportReadResult(static_cast<int>(ended.Result()));
                        return TransportReadResult(
                            Why("Error reading " + std::to_string(size) + " bytes from the input stream.", error));
                    });
}

Task<Outcome> TcpTransport::Write(std::span<const std::uint8_t> bytes) {
    if (!IsLive()) return Task<Outcome>::From(Outcome::Error(WhyDisposed()));
    if (!_client->IsConnected())
        return Task<Outcome>::From(Outcome::Error(WhyRefused("Exception occured attempting to write.", notConnected)));
    return Callback(_client->Write({bytes.begin(), bytes.end()}), [disposed = _disposed](const Task<>& ended) {
        const auto error = ended.Error();
        return *disposed || !error ? Outcome::Success()
                                   : Outcome::Error(Why("Error writing bytes to the input stream.", error));
    });
}

void TcpTransport::Dispose() {
    if (!_disposed->exchange(true)) _client->Close();
}

}    // namespace Vantor::Core::Net
