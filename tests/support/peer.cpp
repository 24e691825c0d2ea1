/*
 * Runs HTTP or HTTPS servers inside the test's own process. The accepting thread starts another
 * thread for each connection, which shakes hands if there is a certificate and then runs the
 * script. `_mutex` guards the list of open sockets, which these threads share with the destructor.
 * Certificates are made on the spot and go through a temporary file, from which each TLS
 * connection loads them.
 */
#include "tests/support/peer.h"

#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <stdexcept>

namespace tests {

static void Check(bool good, const char* what) {
    if (!good) throw std::runtime_error(what);
}

Certificate::Certificate(const std::string& host) {
    const std::shared_ptr<EVP_PKEY> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::shared_ptr<X509> certificate(X509_new(), X509_free);
    X509* const x = certificate.get();
    // Versions count from zero: 2 means X.509 version 3, the one that may have extensions.
    X509_set_version(x, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(x), std::rand() + 1);
    // Valid from an hour ago, so a clock that is a little behind accepts it too.
    X509_gmtime_adj(X509_getm_notBefore(x), -3600);
    X509_gmtime_adj(X509_getm_notAfter(x), 24 * 3600);
    X509_set_pubkey(x, key.get());
    X509_NAME* const name = X509_get_subject_name(x);
    const auto text = reinterpret_cast<const unsigned char*>(host.c_str());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8, text, -1, -1, 0);
    X509_set_issuer_name(x, name);
    const bool isIp = host.find_first_not_of("0123456789.") == std::string::npos || host.find(':') != std::string::npos;
    const std::string names = (isIp ? "IP:" : "DNS:") + host;
    X509_EXTENSION* const extension = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, names.c_str());
    X509_add_ext(x, extension, -1);
    // X509_add_ext has stored a copy, so this one is still ours to free.
    X509_EXTENSION_free(extension);
    // Comes last, as the signature covers all that is set above.
    Check(X509_sign(x, key.get(), EVP_sha256()) > 0, "can't sign a certificate");

    _file = (std::getenv("TMPDIR") ? std::getenv("TMPDIR") : "/tmp") + std::string("/certificate-XXXXXX");
    // Replaces the six X in place, so `_file` holds the real path from here on.
    const int descriptor = mkstemp(_file.data());
    Check(descriptor >= 0, "can't write a certificate");
    FILE* const file = fdopen(descriptor, "w");
    PEM_write_X509(file, x);
    PEM_write_PrivateKey(file, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    fclose(file);
}

Certificate::~Certificate() { unlink(_file.c_str()); }

PeerConnection::~PeerConnection() {
    // Needs the socket open to say goodbye, which is why Serve closes it only after this object is
    // gone.
    if (const auto tls = static_cast<SSL*>(_tls.get())) SSL_shutdown(tls);
}

bool PeerConnection::BeginTls(const Certificate& certificate) {
    const std::shared_ptr<SSL_CTX> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    Check(SSL_CTX_use_certificate_chain_file(context.get(), certificate.File().c_str()) == 1 &&
              SSL_CTX_use_PrivateKey_file(context.get(), certificate.File().c_str(), SSL_FILETYPE_PEM) == 1,
          "can't use the certificate");
    // Holds its own reference to the context, which may therefore go at the end of this method.
    const std::shared_ptr<SSL> tls(SSL_new(context.get()), SSL_free);
    SSL_set_fd(tls.get(), _socket);
    // `_tls` stays empty after a failed handshake, so the destructor sends nothing, and Serve
    // skips the script.
    if (SSL_accept(tls.get()) != 1) return false;
    _tls = tls;
    return true;
}

std::string PeerConnection::Read() {
    // What ReadRequest left over goes first, or this would block while bytes are at hand.
    if (!_left.empty()) return std::exchange(_left, {});
    std::string bytes(65536, '\0');
    const auto size = _tls ? SSL_read(static_cast<SSL*>(_tls.get()), bytes.data(), static_cast<int>(bytes.size()))
                           : recv(_socket, bytes.data(), bytes.size(), 0);
    // An error gives a negative size and ends up as "", just like a closed connection.
    bytes.resize(std::max<ssize_t>(size, 0));
    return bytes;
}

std::string PeerConnection::ReadRequest() {
    std::string request;
    // `whole` is npos until the blank line has come, so the loop goes on while the length is
    // unknown.
    for (std::size_t whole = std::string::npos; request.size() < whole;) {
        const std::string more = Read();
        if (more.empty()) return "";
        request += more;
        const std::size_t end = request.find("\r\n\r\n");
        if (end == std::string::npos) continue;
        const std::size_t length = request.find("Content-Length: ");
        // 4 is the blank line's "\r\n\r\n" and 16 the length of "Content-Length: ". With `end` at
        // 60 and a length of 5 the request has 69 bytes. A missing header gives npos, which isn't
        // below `end`, so the body counts as empty; the same words inside the body don't count
        // either.
        whole = end + 4 + (length < end ? std::stoul(request.substr(length + 16)) : 0);
        if (request.size() <= whole) continue;
        // The surplus already belongs to the next request on this connection.
        _left = request.substr(whole);
        request.resize(whole);
    }
    return request;
}

void PeerConnection::Write(std::string_view bytes) {
    // One call may take only a part of the bytes, so the rest is offered again. A failure ends the
    // loop without a word to the script.
    while (!bytes.empty()) {
        const auto size = _tls ? SSL_write(static_cast<SSL*>(_tls.get()), bytes.data(), static_cast<int>(bytes.size()))
                               : send(_socket, bytes.data(), bytes.size(), 0);
        if (size <= 0) return;
        bytes.remove_prefix(size);
    }
}

void PeerConnection::Answer(std::string_view status, std::string_view body, std::string_view headers) {
    std::string answer = "HTTP/1.1 ";
    answer.append(status).append("\r\nContent-Length: ").append(std::to_string(body.size())).append("\r\n");
    Write(answer.append(headers).append("\r\n").append(body));
}

void PeerConnection::Reset() {
    // With unread input or this option, closing sends a reset.
    const linger now{.l_onoff = 1, .l_linger = 0};
    setsockopt(_socket, SOL_SOCKET, SO_LINGER, &now, sizeof now);
    // Without TLS the destructor has no goodbye to send, so the other side sees a plain break.
    _tls.reset();
}

// A socket on a port of the system's choice; -1 when the machine has no such address.
static int Bind(const std::string& ip, int& port) {
    const bool six = ip.find(':') != std::string::npos;
    sockaddr_storage address{};
    auto& v4 = reinterpret_cast<sockaddr_in&>(address);
    auto& v6 = reinterpret_cast<sockaddr_in6&>(address);
    address.ss_family = six ? AF_INET6 : AF_INET;
    inet_pton(address.ss_family, ip.c_str(), six ? static_cast<void*>(&v6.sin6_addr) : &v4.sin_addr);
    socklen_t size = six ? sizeof v6 : sizeof v4;
    const int bound = socket(address.ss_family, SOCK_STREAM | SOCK_CLOEXEC, 0), no = 0;
    if (bound < 0) return -1;
    if (six) setsockopt(bound, IPPROTO_IPV6, IPV6_V6ONLY, &no, sizeof no);    // "::" takes the port of both kinds
    const auto any = reinterpret_cast<sockaddr*>(&address);
    if (bind(bound, any, size) != 0) return close(bound), -1;
    // The port was left at zero for bind to choose, and this reads the choice back.
    getsockname(bound, any, &size);
    port = ntohs(six ? v6.sin6_port : v4.sin_port);
    return bound;
}

void LeaveProxiesOut() {
    for (const char* name : {"http_proxy", "all_proxy", "ALL_PROXY"}) unsetenv(name);
}

Peer::Peer(Script script, const Certificate* certificate, const std::string& ip)
    : _script(std::move(script)), _certificate(certificate) {
    _listener = Bind(ip, _port);
    Check(_listener >= 0 && listen(_listener, 64) == 0, "can't listen on this machine");
    _accepting = std::thread([this] { Accept(); });
}

Peer::~Peer() {
    // Makes the blocked accept4 fail, which ends the loop in Accept. Once that thread is joined
    // `_scripts` no longer grows, so it can be walked without the lock.
    shutdown(_listener, SHUT_RDWR);
    _accepting.join();
    close(_listener);
    {
        std::lock_guard lock(_mutex);
        // Wakes scripts that block in a read. The lock must be free again before the joins, as
        // each script takes it to remove its socket.
        for (const int socket : _open) shutdown(socket, SHUT_RDWR);
    }
    for (auto& script : _scripts) script.join();
}

std::string Peer::Address(std::string_view path, std::string_view host) const {
    return std::string(_certificate ? "https://" : "http://").append(host) + ":" + std::to_string(_port).append(path);
}

void Peer::Accept() {
    for (int socket; (socket = accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        ++_count;
        std::lock_guard lock(_mutex);
        // Listed before its thread starts, so Serve can't remove the socket before it is there.
        _open.push_back(socket);
        _scripts.emplace_back([this, socket] { Serve(socket); });
    }
}

void Peer::Serve(int socket) {
    sigset_t broken;    // a write to a closed connection just fails
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    // Holds for this thread alone.
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);
    {
        PeerConnection connection(socket);
        if (!_certificate || connection.BeginTls(*_certificate)) _script(connection);
    }
    std::lock_guard lock(_mutex);
    // Removed and closed under one lock, so the destructor never shuts down a number that the
    // system has given to something else.
    _open.remove(socket);
    close(socket);
}

bool HasIpv6() {
    int port = 0;
    const int bound = Bind("::1", port);
    return bound >= 0 && close(bound) == 0;
}

int FreePort() {
    int port = 0;
    // The descriptor is left open, which holds the port; without listen a connection to it is
    // refused. IPv4 is tried when "::" can't be bound.
    Check(Bind("::", port) >= 0 || Bind("127.0.0.1", port) >= 0, "no port is free");
    return port;
}

}    // namespace tests
