#include "core_runtime/net/TcpTransport.h"

#include "core_runtime/tasks/QueloExtensions.h"

namespace Vantor::Core::Net {

using engine::Task;
using Tasks::QueloExtensions::Callback;
using Outcome = Util::Result<>;

static std::shared_ptr<Util::ErrorInfo<>> Why(std::string message, std::exception_ptr exception = {}) {
    return std::make_shared<Util::ErrorInfo<>>(std::move(message), nullptr, std::move(exception));
}
static std::shared_ptr<Util::ErrorInfo<>> WhyDisposed() { return Why("TcpTransport is disposed"); }

bool TcpTransport::IsLive() const { return ErrorHandling::Preconditions::False(IsDisposed(), "disposed"); }

bool TcpTransport::Connected() const { return IsLive() && _client->IsConnected(); }

Task<Outcome> TcpTransport::Connect(const std::string& host, int port) {
    if (!IsLive()) return Task<Outcome>::From(Outcome::Error(WhyDisposed()));
    const std::string server = host + ":" + std::to_string(port);
    return Callback(_client->Connect(host, port), [disposed = _disposed, server](const Task<>& ended) {
        const auto error = ended.Error();
        return *disposed || !error ? Outcome::Success() : Outcome::Error(Why("Error connecting to " + server, error));
    });
}

Task<TransportReadResult> TcpTransport::Read(std::shared_ptr<engine::Bytes> buffer, std::size_t offset,
                                             std::size_t size) {
    if (!IsLive()) return Task<TransportReadResult>::From(TransportReadResult(WhyDisposed()));
    if (!buffer || offset > buffer->size() || size > buffer->size() - offset) {
        const auto error = std::make_exception_ptr(std::out_of_range("The buffer is too small"));
        return Task<TransportReadResult>::From(
            TransportReadResult(Why("Exception occured attempting to read.", error)));
    }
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
    return Callback(_client->Write({bytes.begin(), bytes.end()}), [disposed = _disposed](const Task<>& ended) {
        const auto error = ended.Error();
        return *disposed || !error ? Outcome::Success()
                                   : Outcome::Error(Why("Error writing bytes to the input stream.", error));
    });
}

void TcpTransport::Dispose() {
    if (!_disposed->exchange(true)) _client->Close();
}

}  // namespace Vantor::Core::Net
