/*
 * Runs real transfers against servers on loopback and checks what the caller gets back: outcome,
 * status, headers, body and, for downloads, the bytes on disk. Plain HTTP cases prepare answers by
 * path on a WebServer, perform a request and then look at what the server received. The
 * certificate case runs a TLS server with a key made on the spot, whose certificate is trusted
 * once it lies in the package's list. Download cases call repeatedly with one path, because the
 * file left by one call decides where the next one begins.
 */
#include "net/web/transfer.h"

#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <fstream>
#include <thread>

#include "engine/files.h"
#include "support/paths.h"
#include "support/web_server.h"

using web::Outcome;

namespace {

// A file that is missing or cannot be opened reads as an empty string.
std::string contentOf(const std::string& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// A secure server on loopback that vouches for itself.
class SecureServer {
 public:
  // Key and certificate exist already through their member initialisers. Subject and issuer are
  // the same name, which makes the certificate self-signed. The signature covers all other fields,
  // so it has to come last.
  SecureServer() {
    X509_gmtime_adj(X509_getm_notBefore(m_certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(m_certificate), 3600);
    X509_set_pubkey(m_certificate, m_key);
    X509_NAME* name = X509_get_subject_name(m_certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
    X509_set_issuer_name(m_certificate, name);
    // The URL names an IP address, which clients match against this extension rather than the
    // common name. X509_add_ext stores a copy, so the extension is freed here.
    X509_EXTENSION* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(m_certificate, address, -1);
    X509_EXTENSION_free(address);
    X509_sign(m_certificate, m_key, EVP_sha256());
    m_server = std::make_unique<httplib::SSLServer>(m_certificate, m_key);
    m_server->Get("/", [](const auto&, auto& response) { response.set_content("safe", "text/plain"); });
    // Binding before the thread starts makes the port known in time for the URL.
    url = "https://127.0.0.1:" + std::to_string(m_server->bind_to_any_port("127.0.0.1")) + "/";
    m_listener = std::thread([this] { m_server->listen_after_bind(); });
  }
  // Stopping ends the listening call so that the join can return; destroying a thread that is
  // still joinable would end the program.
  ~SecureServer() {
    m_server->stop();
    m_listener.join();
    X509_free(m_certificate);
    EVP_PKEY_free(m_key);
  }

  void writeCertificate(const std::string& path) const {
    std::FILE* file = std::fopen(path.c_str(), "w");
    PEM_write_X509(file, m_certificate);
    std::fclose(file);
  }

  std::string url;

 private:
  EVP_PKEY* m_key = EVP_EC_gen("P-256");
  X509* m_certificate = X509_new();
  std::unique_ptr<httplib::SSLServer> m_server;
  std::thread m_listener;
};

}  // namespace

TEST(Transfer, TrustsWhomTheListInThePackageNames) {
  SecureServer server;
  files::setPackageRoot(paths::scratch());
  // Without a list in the package the handshake fails, which counts as no answer. The second try
  // succeeds in the same process, so the earlier lack of a list must not be remembered.
  EXPECT_EQ(web::perform({server.url}).outcome, Outcome::noAnswer);
  server.writeCertificate(paths::scratch() + "certificates.pem");
  EXPECT_EQ(web::perform({server.url}).body, "safe");
}

TEST(Transfer, KeepsHeadersByTheirExactName) {
  WebServer server;
  server.answer("", {"body", {{"ErrorCode", "1000"}, {"lower", "1"}, {"Twice", "a: b"}}});
  const web::Reply reply = web::perform({server.url() + "/a b"});
  EXPECT_TRUE(reply.ok());
  EXPECT_EQ(server.last().target, "/a%20b");
  EXPECT_EQ(reply.body, "body");
  EXPECT_EQ(reply.header("ErrorCode"), "1000");
  // Names are matched with their case, so Lower does not find lower. A header whose value itself
  // contains a colon and a blank reads as empty too.
  EXPECT_EQ(reply.header("Lower") + reply.header("Twice"), "");
}

TEST(Transfer, TellsHowItWentWrong) {
  WebServer server;
  const std::string large(100'000, 'x');
  server.answer("/large", {large}).answer("/cut", {.body = large, .breakOffAfter = 10});
  // The limit is one byte below the body's 100,000.
  EXPECT_EQ(web::perform({.url = server.url() + "/large", .maxBytes = 99'999}).outcome, Outcome::tooLarge);
  EXPECT_EQ(web::perform({.url = server.url() + "/large", .progress = [](auto, auto) { return false; }}).outcome,
            Outcome::cancelled);
  EXPECT_EQ(web::perform({server.url() + "/cut"}).outcome, Outcome::cut);
  EXPECT_EQ(web::perform({"http://127.0.0.1:1/"}).outcome, Outcome::noAnswer);
  EXPECT_FALSE(web::perform({server.url() + "/unknown"}).ok());
}

TEST(Transfer, ARedirectTakesTheBodyToNoOtherHost) {
  WebServer server;
  // Same port and same machine under another name: hosts are told apart by name, not by where they
  // lead.
  const std::string own = server.url(), other = "http://localhost" + own.substr(own.rfind(':'));
  // A 307 or 308 repeats the POST with its body, so it is followed on the own host alone. A 302
  // turns into a GET without the body and may therefore go elsewhere. The address without a scheme
  // and the one with https also count as another host.
  const std::tuple<int, std::string, const char*> cases[] = {
      {307, "/there", "POST"},         {308, own + "/there", "POST"},      {302, other + "/there", "GET"},
      {307, other + "/there", "none"}, {308, "//localhost/there", "none"}, {307, "https://localhost:1", "none"}};
  for (const auto& [status, location, verb] : cases) {
    server.forgetRequests().answer("/here", {"", {{"Location", location}}, status}).answer("/there", {"moved"});
    const web::Reply reply =
        web::perform({.url = own + "/here", .verb = web::Verb::post, .body = "password=x", .followRedirects = true});
    EXPECT_EQ(reply.ok() ? server.last().verb : "none", verb) << status << " " << location;
    // A redirect that is not followed hands back its own status, and the server has seen a single
    // request.
    EXPECT_EQ(reply.status, reply.ok() ? 200 : status);
    EXPECT_EQ(server.requests().size(), reply.ok() ? 2u : 1u);
  }
}

TEST(Transfer, ReadsNoLocalFile) { EXPECT_EQ(web::perform({"file://" + paths::source() + "settings.ini"}).body, ""); }

TEST(Download, ContinuesWhereItBrokeOff) {
  WebServer server;
  const std::string path = paths::scratch() + "package";
  server.answer("", {.body = "0123456789", .breakOffAfter = 4});
  EXPECT_EQ(web::download({server.url()}, path).outcome, Outcome::cut);
  EXPECT_EQ(contentOf(path), "0123");

  server.answer("", {"0123456789"});
  std::pair<std::int64_t, std::int64_t> told;
  // The comma expression stores both numbers and then returns true, since false would cancel the
  // transfer.
  const auto progress = [&](std::int64_t received, std::int64_t expected) { return told = {received, expected}, true; };
  EXPECT_TRUE(web::download({.url = server.url(), .progress = progress}, path).ok());
  EXPECT_EQ(contentOf(path), "0123456789");
  // Progress counts this transfer alone: 6 of the 10 bytes, as 4 were there before.
  EXPECT_EQ(told, (std::pair<std::int64_t, std::int64_t>{6, 6}));

  // The file already holds all 10 bytes, so there is nothing left to ask for, and the refusal
  // leaves it untouched.
  EXPECT_EQ(web::download({server.url()}, path).outcome, Outcome::rangeRefused);
  EXPECT_EQ(contentOf(path), "0123456789");
}

TEST(Download, WritesNothingButTheFile) {
  WebServer server;
  server.answer("/error", {"error page", {}, 500}).answer("/whole", {.body = "0123456789", .honoursRange = false});
  const std::string path = paths::scratch() + "package";
  // The loop ends with 0123 in the file, which the next step relies on.
  for (const std::string before : {"", "0123"}) {
    std::ofstream(path) << before;
    const web::Reply reply = web::download({server.url() + "/error"}, path);
    EXPECT_FALSE(reply.ok());
    EXPECT_NE(reply.outcome, Outcome::rangeRefused);
    EXPECT_EQ(contentOf(path), before);
  }
  // This server ignores the range and sends everything; appending that would give 01230123456789.
  EXPECT_EQ(web::download({server.url() + "/whole"}, path).outcome, Outcome::rangeRefused);
  EXPECT_EQ(contentOf(path), "0123");
  // On Linux /dev/full can be opened but every write fails, whereas the next path cannot even be
  // opened, because its parent is a plain file.
  EXPECT_EQ(web::download({server.url() + "/whole"}, "/dev/full").outcome, Outcome::cannotWrite);
  EXPECT_EQ(web::download({server.url() + "/whole"}, path + "/below").outcome, Outcome::cannotWrite);
}
