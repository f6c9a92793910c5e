// The practice server must refuse what a real one would, or the evening proves nothing.

#include "host/server/practice_server.h"
#include "net/frames.h"
#include "net/login_request.h"
#include "net/web/transfer.h"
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
