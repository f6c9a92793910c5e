#pragma once

#include <chrono>
#include <thread>

#include "net/web/game_http.h"
#include "net/web/signing.h"
#include "platform/cipher.h"
#include "platform/clock.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "state/globel_value.h"
#include "support/web_server.h"

using Http = CCGameHttp;
using User = GameUserData;
using Texts = std::vector<std::string>;

inline std::string md5(const std::string& text) { return Cipher::getMD5String(text); }

/// Hands results over, as the frames would, until `done`.
inline void pumpUntil(const std::function<bool()>& done) {
  for (int waited = 0; waited < 20000 && !done(); ++waited) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    threads::runHandedOver();
  }
  ASSERT_TRUE(done());
}

/// The client of a logged-in player at second 1000, with keys that are easy to read, and the services on loopback.
class Web : public testing::Test {
 protected:
  Web() {
    clocks::freeze(1000);
    for (const std::string key : {"signature", "app", "otherApp", "login", "platform", "roleDeletion", "share",
                                  "channelReport", "platformReport", "task", "award", "forum"})
      settings::set("web." + key + "Key", "<" + key + ">");
    GlobelValue::gameVersionName = "1.8.5.0";
    GlobelValue::current_chanel_flag = "chan";
    GlobelValue::current_server_flag = "flag";
    GlobelValue::current_android_deviceName = "phone";
    GlobelValue::current_android_version = "14";
    GlobelValue::s_pelmar_aid = "aid";
    GlobelValue::s_imei = "imei";
    User::s_vornId = "liu";
    User::s_vornPw = "secret";
    User::s_loginname = "login";
    User::s_serverInfo = server;
  }

  /// Waits for the end of a request that has just been started.
  void finish(bool accepted = true) {
    ASSERT_TRUE(accepted);
    pumpUntil([] { return !Http::s_isHttpBusyNow; });
  }
  void answer(const std::string& body) { web.answer("", {body}); }
  void confirm(const std::string& body = {}) { web.answer("", WebServer::confirmed(body)); }

  const GameServerInfo server{{"7", "Seven", "127.0.0.1", "9000"}};
  WebServer web;
  Http& http = *Http::sharedGameHttp();
};
