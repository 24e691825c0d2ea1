#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "core_runtime/results/Result.h"
#include "engine/async/task.h"
#include "engine/base/bytes.h"

namespace Vantor::Core::Net {

struct TransportReadResult : Util::Result<> {
    explicit TransportReadResult(int bytesRead) : BytesRead(bytesRead) {}
    explicit TransportReadResult(std::shared_ptr<Util::ErrorInfo<>> error) : Result(std::move(error)) {}

    int BytesRead = 0;    // 0 also when the peer closed the connection
};

// Exchanges bytes with a server. Nothing throws: every outcome is a result, told on any thread. The caller sees to
// timeouts, and that only one read and one write run at a time.
class TransportBase {
public:
    virtual ~TransportBase() = default;
    virtual bool Connected() const = 0;
    virtual bool IsDisposed() const = 0;
    virtual engine::Task<Util::Result<>> Connect(const std::string& host, int port) = 0;
    virtual engine::Task<TransportReadResult> Read(std::shared_ptr<engine::Bytes> buffer, std::size_t offset,
                                                   std::size_t size) = 0;
    virtual engine::Task<Util::Result<>> Write(std::span<const std::uint8_t> bytes) = 0;
    engine::Task<Util::Result<>> Write(std::string_view text) { return Write(engine::ToBytes(text)); }
    virtual void Dispose() = 0;    // what is pending ends as a success without bytes
};

class TransportFactoryBase {
public:
    virtual ~TransportFactoryBase() = default;
    virtual std::unique_ptr<TransportBase> CreateTransport() = 0;
};

}    // namespace Vantor::Core::Net
