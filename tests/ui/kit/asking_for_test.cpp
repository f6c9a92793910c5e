#include "ui/kit/asking_for.h"
#include "net/handlers/rows.h"
#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "protocol/warehouse.h"
#include "support/robot.h"

using namespace Protocol;

namespace {

struct Packet_S2C_Omen : Answer<Packet_S2C_Omen, 9003> {
  u32 horse{};
  std::string words;
  void wire(auto& io) { io(horse, words); }
};
struct Packet_C2S_Omen : Request<Packet_C2S_Omen, 9004, Packet_S2C_Omen> {
  u32 horse{};
  void wire(auto& io) { io(horse); }
};

struct AskingFor : testing::Test {
  Node* screen() { return r.scene()->add(make<Node>(), {}); }
  void askAbout(u32 horse, Node* on) {
    askFor(on, Packet_C2S_Omen::of(horse),
           [=, this](const Packet_S2C_Omen& omen) { heard[horse] = std::to_string(omen.horse) + omen.words; });
  }
  Robot r{{.world = false}};
  std::map<u32, std::string> heard;
};

}  // namespace

namespace Handlers {
TOLD(Packet_S2C_Omen)
}

TEST_F(AskingFor, EachScreenGetsTheRecordOfItsOwnQuestion) {
  Node *first = screen(), *second = screen(), *closed = screen();
  askAbout(1, first);
  askAbout(2, closed);
  askAbout(3, second);
  closed->removeFromParent();
  // All come before a screen looks: the first one's scene may be covered by another.
  for (u32 horse : {1, 2, 3, 4}) deliver(Packet_S2C_Omen::kId, horse, std::string("!"));
  r.run(0.1);
  EXPECT_EQ(heard, (std::map<u32, std::string>{{1, "1!"}, {3, "3!"}}));

  askAbout(5, first);
  deliver(Packet_S2C_Omen::kId, 5u, std::string("?"));
  r.run(0.1);
  EXPECT_EQ(heard[5], "5?");
}

TEST_F(AskingFor, ARecordThatAHandlerWorksOverIsGivenAsItIsKept) {
  i64 start = 0;
  askFor<Packet_S2C_LoadWalletInfo>(screen(), Packet_C2S_Omen(),
                                    [&](const Packet_S2C_LoadWalletInfo& wallet) { start = wallet.walletStartTime; });
  r.answer(Packet_S2C_LoadWalletInfo()).run(0.1);
  EXPECT_GT(start, 0);
}
