// The practice server must refuse what a real one would, or the evening proves nothing.

#include "host/server/practice_server.h"
#include "net/frames.h"
#include "net/login_request.h"
#include "net/web/transfer.h"
#include "platform/cipher.h"
#include "platform/settings.h"
#include "protocol/account.h"
#include "protocol/city.h"
#include "protocol/levy.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "state/player.h"
#include "support/paths.h"

using namespace Protocol;

namespace {

struct Link : testing::Test {
  PracticeServer server{paths::build()};
  Socket socket;

  void SetUp() override {
    ASSERT_TRUE(socket.connect("127.0.0.1", server.gamePort()) && socket.writeAll(frames::kPreamble));
    ASSERT_FALSE(socket.readSome(frames::kGreetingSize).empty());
  }

  void send(const Packet& request) {
    Dedude::Buffer buffer;
    request >> buffer;
    socket.writeAll(frames::fromClient(buffer.bytes()));
  }

  // The next answer with this id; nothing if the link ends first.
  template <class Answer>
  std::optional<Answer> next(u32 id) {
    while (const auto length = frames::readLength(socket)) {
      const auto buffer = frames::openFromServer(frames::readBody(socket, *length).value_or(""));
      if (read<u32>(*buffer) == id) return read<Answer>(*buffer);
    }
    return {};
  }

  void logIn(const char* signedAccount) {
    Packet_C2S_Login login;
    login.account = "liu";
    login.sign = loginSignature(signedAccount, login.authFlag);
    send(login);
  }

  bool raises(u32 building) {
    send(Packet_C2S_CityLvlUp::of(building));
    return next<Packet_S2C_CityLvlUp>(2155).value().result == 0;
  }
};

TEST_F(Link, EndsAfterAForgedLogin) {
  logIn("cao");
  EXPECT_TRUE(next<Packet_S2C_LoginResult>(2113).value().failed);
  EXPECT_FALSE(frames::readLength(socket));
}

TEST_F(Link, EndsAtARequestWithoutALogin) {
  send(Packet_C2S_RandName());
  EXPECT_FALSE(next<Packet_S2C_RandName>(2125));
}

TEST_F(Link, RaisesOnlyWhatTheRulesAllow) {
  logIn("liu");
  send(Packet_C2S_AccountCreate::of("玄德", 1));
  EXPECT_FALSE(raises(7)) << "above the main building";
  EXPECT_FALSE(raises(21)) << "not built";
  EXPECT_TRUE(raises(0));
  EXPECT_TRUE(raises(0));
  EXPECT_FALSE(raises(7)) << "both queues are busy";
  send(Packet_C2S_DeleteCDTime::of(0, 0));
  EXPECT_TRUE(raises(7));
}

TEST_F(Link, TheFurnaceGrowsWithTheWorkshopWhoseLevelItHas) {
  logIn("liu");
  send(Packet_C2S_AccountCreate::of("玄德", 1));
  EXPECT_TRUE(raises(player::kMainBuilding));
  send(Packet_C2S_CityLvlUp::of(4));
  const auto raised = next<Packet_S2C_CityLvlUp>(2155).value();
  EXPECT_EQ(std::tuple(raised.result, raised.buildingId, raised.level), std::tuple(0, player::kWorkshop, 2));
}

TEST_F(Link, AskingForTaxesAndSellingIronBuildNothing) {
  logIn("liu");
  send(Packet_C2S_AccountCreate::of("玄德", 1));
  send(Packet_C2S_LoadCollectionInfo());
  send(Packet_C2S_SellSmelt());
  send(Packet_C2S_LoadCharInfo());
  const auto city = next<Packet_S2C_CitysInfo>(2152).value();
  for (const CityBuilding& building : city.buildings) EXPECT_GT(building.level, 0) << building.buildingId;
}

TEST_F(Link, AHigherFarmBringsMoreFood) {
  logIn("liu");
  send(Packet_C2S_AccountCreate::of("玄德", 1));
  const auto harvest = [this] {
    send(Packet_C2S_FramHarvest());
    return next<Packet_S2C_FramHarvest>(2371).value().amount;
  };
  const u32 before = harvest();
  EXPECT_TRUE(raises(player::kMainBuilding) && raises(player::kFarm));
  EXPECT_EQ(harvest(), before + 1000);
}

TEST_F(Link, AGuestsRoleIsTiedToOneAccountOnly) {
  server.directGame();
  logIn("liu");
  send(Packet_C2S_AccountCreate::of("玄德", 1));
  ASSERT_TRUE(next<Packet_S2C_CreateResult>(Packet_S2C_CreateResult::kId));
  const std::string host = settings::text("web.accountHost");
  const auto ask = [&](const std::string& phone, web::Verb verb, const char* path, const char* body) {
    const std::string authorisation = "Authorization:Basic " + Cipher::base64(phone + ":peach1garden");
    return web::perform({.url = host + path,
                         .verb = verb,
                         .body = body,
                         .headers = {authorisation, "Content-Type:application/x-www-form-urlencoded"}});
  };
  const auto tie = [&](const char* phone, const char* role) {
    return ask(phone, web::Verb::put, "/restnew/server/practice1/agent/zad/oauth/0/sign/x", role).header("ErrorCode");
  };
  for (const std::string phone : {"13800138000", "13800138001"}) {
    web::perform({.url = host + "/mobileapi/getSmsCode/?mobile=" + phone});
    web::perform({.url = host + "/mobileapi/register",
                  .verb = web::Verb::post,
                  .body = "username=" + phone + "&password=peach1garden&mobilecode=" + server.order("code " + phone)});
  }
  EXPECT_NE(tie("13800138000", "login_name=nobody"), "1000");
  EXPECT_EQ(tie("13800138000", "login_name=liu"), "1000");
  EXPECT_NE(tie("13800138001", "login_name=liu"), "1000");
  const auto rolesOf = [&](const char* phone) {
    return ask(phone, web::Verb::get, "/restnew/server?server_id=practice1", "").body;
  };
  EXPECT_NE(rolesOf("13800138000").find("\"liu\""), std::string::npos) << rolesOf("13800138000");
  EXPECT_EQ(rolesOf("13800138001").find("\"liu\""), std::string::npos);
}

TEST_F(Link, HandsOutFilesOfThePackageOnly) {
  server.directGame();
  const auto status = [](const char* name) {
    return web::perform({.url = settings::text("resources.first_mirror") + name}).status;
  };
  EXPECT_EQ(status("UI/updateFiles.xml"), 200);
  for (const char* name :
       {"settings.ini", "../build.ninja", "%2e%2e/build.ninja", "/etc/hostname", "settings.ini%00"}) {
    EXPECT_EQ(status(name), 404) << name;
  }
}

}  // namespace
