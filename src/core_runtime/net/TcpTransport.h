#pragma once
#include <atomic>

#include "core_runtime/net/TransportBase.h"
#include "engine/net/tcp.h"

namespace Vantor::Core::Net {

// Chooses the kind of connection.
class TcpWrapperFactoryBase {
public:
    virtual ~TcpWrapperFactoryBase() = default;
    virtual std::unique_ptr<engine::TcpClient> CreateNewTcpClient() = 0;
};

// For IPv4 and IPv6 servers.
class TcpWrapperFactory : public TcpWrapperFactoryBase {
public:
    std::unique_ptr<engine::TcpClient> CreateNewTcpClient() override { return std::make_unique<engine::TcpClient>(); }
};

// Connects once: another connection needs a new object.
class TcpTransport : public TransportBase {
public:
    TcpTransport() : _client(TcpWrapperFactory().CreateNewTcpClient()) {}
    explicit TcpTransport(TcpWrapperFactoryBase& wrapperFactory) : _client(wrapperFactory.CreateNewTcpClient()) {}
    ~TcpTransport() override { Dispose(); }

    bool Connected() const override;
    bool IsDisposed() const override { return *_disposed; }
    engine::Task<Util::Result<>> Connect(const std::string& host, int port) override;
    engine::Task<TransportReadResult> Read(std::shared_ptr<engine::Bytes> buffer, std::size_t offset,
                                           std::size_t size) override;
    using TransportBase::Write;
    engine::Task<Util::Result<>> Write(std::span<const std::uint8_t> bytes) override;
    void Dispose() override;

private:
    bool IsLive() const;    // false once disposed, which it reports

    const std::unique_ptr<engine::TcpClient> _client;
    // Shared with pending operations, which may end after this object.
    const std::shared_ptr<std::atomic<bool>> _disposed = std::make_shared<std::atomic<bool>>(false);
};

class TcpTransportFactory : public TransportFactoryBase {
public:
    std::unique_ptr<TransportBase> CreateTransport() override { return std::make_unique<TcpTransport>(); }
    std::unique_ptr<TransportBase> CreateTransport(TcpWrapperFactoryBase& wrapperFactory) {
        return std::make_unique<TcpTransport>(wrapperFactory);
    }
};

}    // namespace Vantor::Core::Net
