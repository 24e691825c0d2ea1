/*
 * Runs the transport over real loopback sockets against a peer whose behaviour each test scripts.
 * Connect, Read and Write return tasks, and a helper polls them until they are done. Failures
 * arrive as results with an error message, which the tests compare to tell a refused call from an
 * operation that broke off midway. The last test covers disposal, both for a pending read and for
 * later calls.
 */
#include <gtest/gtest.h>

#include "core_runtime/net/TcpTransport.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

namespace Vantor::Core::Net {
namespace {

// Returns a reference, so callers that pass a temporary task use the result within the same
// expression, while the temporary still lives.
template <class T> const T& Await(const engine::Task<T>& task) {
    EXPECT_TRUE(tests::WaitUntil([&] { return task.IsDone(); }));
    return task.Result();
}

TEST(TcpTransport, SpeaksWithAServerOfEitherKind) {
    for (const std::string ip : {"127.0.0.1", "::1"}) {
        if (ip == "::1" && !tests::HasIpv6()) continue;
        tests::Peer peer([](tests::PeerConnection& connection) { connection.Write(connection.Read() + " yourself"); },
                         /*certificate=*/nullptr, ip);
        TcpTransport transport;
        EXPECT_FALSE(transport.Connected());
        ASSERT_TRUE(Await(transport.Connect(ip, peer.Port())).IsSuccessful());
        EXPECT_TRUE(transport.Connected());
        // An empty write succeeds without adding to what the peer reads.
        EXPECT_TRUE(Await(transport.Write("")).IsSuccessful());
        EXPECT_TRUE(Await(transport.Write("hello")).IsSuccessful());
        std::string answer;
        const auto buffer = std::make_shared<engine::Bytes>(10);
        // Reads at most 4 bytes to offset 3, so the 14 characters of the answer need at least four
        // reads. A count of 0 means that the peer has closed, and ends the loop.
        while (const int count = Await(transport.Read(buffer, 3, 4)).BytesRead)
            answer.append(buffer->begin() + 3, buffer->begin() + 3 + count);
        EXPECT_EQ(answer, "hello yourself");
        // Offset 8 plus 3 bytes is 11, past the end of the 10-byte buffer.
        EXPECT_FALSE(Await(transport.Read(buffer, 8, 3)).IsSuccessful());
    }
}

TEST(TcpTransport, TellsWhatWentWrong) {
    const int nobody = tests::FreePort();
    TcpTransport lonely;
    const auto error = Await(lonely.Connect("127.0.0.1", nobody)).ErrorInfo();
    ASSERT_TRUE(error);
    EXPECT_EQ(error->Message, "Error connecting to 127.0.0.1:" + std::to_string(nobody));
    // Rethrowing is the way to see the type behind an exception pointer.
    EXPECT_THROW(std::rethrow_exception(error->Exception), engine::SocketError);
    EXPECT_EQ(Await(lonely.Write("x")).ErrorInfo()->Message, "Exception occured attempting to write.");
    const auto buffer = std::make_shared<engine::Bytes>(10);
    EXPECT_EQ(Await(lonely.Read(buffer, 0, 10)).ErrorInfo()->Message, "Exception occured attempting to read.");

    tests::Peer peer([](tests::PeerConnection& connection) { connection.Read(), connection.Reset(); });
    TcpTransport broken;
    Await(broken.Connect("127.0.0.1", peer.Port())).DiscardErrors();
    // The read has to be pending before the write goes out, because the peer resets the connection
    // as soon as it has read something.
    const auto read = broken.Read(buffer, 0, 10);
    Await(broken.Write("x")).DiscardErrors();
    EXPECT_EQ(Await(read).ErrorInfo()->Message, "Error reading 10 bytes from the input stream.");
}

TEST(TcpTransport, TellsOfAWriteThatIsCutOff) {
    // Reads once and then resets, while most of the 32 MiB are still to be written.
    tests::Peer peer([](tests::PeerConnection& connection) { connection.Read(), connection.Reset(); });
    TcpTransport transport;
    Await(transport.Connect("127.0.0.1", peer.Port())).DiscardErrors();
    // More than the system's buffers hold.
    const auto error = Await(transport.Write(engine::Bytes(32 << 20))).ErrorInfo();
    ASSERT_TRUE(error);
    EXPECT_EQ(error->Message, "Error writing bytes to the input stream.");
}

TEST(TcpTransport, TakesNoBrokenAddressForAnother) {
    tests::Peer peer([](tests::PeerConnection& connection) { connection.WaitForEnd(); });
    // The second port equals the peer's in its low 16 bits. If it were cut to 16 bits, the call
    // would reach the peer and succeed.
    const std::pair<std::string, int> cases[] = {{"", peer.Port()}, {"127.0.0.1", peer.Port() + 65536}};
    for (const auto& [host, port] : cases) {
        TcpTransport transport;
        const auto error = Await(transport.Connect(host, port)).ErrorInfo();
        ASSERT_TRUE(error) << host;
        EXPECT_EQ(error->Message, "Exception occurred attempting to connect to " + host + ":" + std::to_string(port));
    }
}

TEST(TcpTransport, EndsWhatIsPendingInPeace) {
    tests::Peer peer([](tests::PeerConnection& connection) { connection.WaitForEnd(); });
    TcpTransport transport;
    Await(transport.Connect("127.0.0.1", peer.Port())).DiscardErrors();
    const auto buffer = std::make_shared<engine::Bytes>(10);
    const auto pending = transport.Read(buffer, 0, 10);
    transport.Dispose();
    // Disposing again must do no harm.
    transport.Dispose();
    // A read cut short by disposal ends like one at the end of the stream: successful, with 0
    // bytes.
    EXPECT_TRUE(Await(pending).IsSuccessful());
    EXPECT_EQ(pending.Result().BytesRead, 0);
    EXPECT_FALSE(transport.Connected());
    // These tasks are already done when they are returned, so their results are read without
    // waiting.
    EXPECT_EQ(transport.Read(buffer, 0, 10).Result().ErrorInfo()->Message, "TcpTransport is disposed");
    EXPECT_EQ(transport.Write("x").Result().ErrorInfo()->Message, "TcpTransport is disposed");
    EXPECT_EQ(transport.Connect("127.0.0.1", 1).Result().ErrorInfo()->Message, "TcpTransport is disposed");
}

}    // namespace
}    // namespace Vantor::Core::Net
