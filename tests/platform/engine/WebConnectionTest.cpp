/*
 * Sends a connection through a chain of redirects, http to https to http, and checks that it stops
 * before the last hop. Two plain loopback servers stand at the ends, and a small OpenSSL server on
 * a thread of its own answers the one https request between them.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <openssl/ssl.h>

#include <thread>

#include "platform/engine/WebConnection.h"
#include "tests/support/LoopbackServer.h"

namespace game::engine {
namespace {

using test::LoopbackServer;

/// Key exchange without a certificate, which saves the test from making one.
constexpr const char* ANONYMOUS_CIPHERS = "aNULL:@SECLEVEL=0";

/// Answers one https request.
class SecureServer {
public:
    explicit SecureServer(std::string answer) {
        // TLS 1.3 has no anonymous cipher suites, so the version is held at 1.2.
        SSL_CTX_set_max_proto_version(_context.get(), TLS1_2_VERSION);
        SSL_CTX_set_cipher_list(_context.get(), ANONYMOUS_CIPHERS);
        // Binding before the thread starts fixes the port, so `url` can be called at once.
        BIO_do_accept(_listener.get());  // the first call only binds
        _thread = std::jthread([this, answer = std::move(answer)] {
            BIO_do_accept(_listener.get());
            // The accepted socket is taken off the listener and put under a TLS layer; freeing the
            // chain closes both. The handshake happens within the first read.
            const Bio connection(BIO_push(BIO_new_ssl(_context.get(), 0), BIO_pop(_listener.get())), &BIO_free_all);
            char request[4096];
            if (BIO_read(connection.get(), request, sizeof(request)) > 0) {
                BIO_puts(connection.get(), answer.c_str());
            }
        });
    }

    std::string url() const { return fmt::format("https://127.0.0.1:{}/", BIO_get_accept_port(_listener.get())); }

private:
    using Bio = std::unique_ptr<BIO, decltype(&BIO_free_all)>;

    std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> _context{SSL_CTX_new(TLS_server_method()), &SSL_CTX_free};
    Bio _listener{BIO_new_accept("127.0.0.1:0"), &BIO_free_all};
    // Last member, so it is joined before the listener and context it uses are freed. The join
    // waits for a client: a server nobody connects to would hang the test.
    std::jthread _thread;
};

std::string redirectTo(const std::string& url) {
    return LoopbackServer::reply("", "Location: " + url + "\r\n", "302 Found");
}

TEST(WebConnection, followsARedirectToHttpsButNotBackToHttp) {
    const LoopbackServer plain([](const std::string&) { return LoopbackServer::reply("readable by all"); });
    const SecureServer secure(redirectTo(plain.url("")));
    const LoopbackServer first([&](const std::string&) { return redirectTo(secure.url()); });

    WebConnection connection({.url = first.url("")}, {});
    curl_easy_setopt(connection.handle(), CURLOPT_SSL_VERIFYPEER, 0L);
    curl_easy_setopt(connection.handle(), CURLOPT_SSL_VERIFYHOST, 0L);
    // The client must offer the same suites, or the handshake finds none in common.
    curl_easy_setopt(connection.handle(), CURLOPT_SSL_CIPHER_LIST, ANONYMOUS_CIPHERS);
    const WebReply reply = connection.finish(curl_easy_perform(connection.handle()));
    // The reply is still the https server's redirect, not the text behind it.
    EXPECT_EQ(reply.header("Location"), plain.url(""));
    EXPECT_EQ(reply.error, "Unsupported protocol");
}

}  // namespace
}  // namespace game::engine
