#pragma once

// Requests about hunting, jars, the travel board, red packets and borrowing arrows.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_HuntingStart : Request<Packet_C2S_HuntingStart, 619> {
  u8 mode{};
  void wire(auto& io) { io(mode); }
};

// He shoots as fast as he can tap.
struct Packet_C2S_HuntingAnimalKill : Quick<Packet_C2S_HuntingAnimalKill, 620> {
  u32 animalId{};
  void wire(auto& io) { io(animalId); }
};

struct Packet_C2S_HuntingAnimalGetAway : Quick<Packet_C2S_HuntingAnimalGetAway, 621> {
  u32 animalId{};
  void wire(auto& io) { io(animalId); }
};

BARE_QUICK(Packet_C2S_HuntingCountInfo, 622, struct Packet_S2C_HuntingCountInfo);

struct Packet_C2S_HuntingSelectHunter
    : Request<Packet_C2S_HuntingSelectHunter, 623, struct Packet_S2C_HuntingSelectHunter> {
  u32 generalId{};
  void wire(auto& io) { io(generalId); }
};

BARE_QUICK(Packet_C2S_PlayJarInfo, 789, struct Packet_S2C_PlayJarInfo);

struct Packet_C2S_PlayJarHit : Request<Packet_C2S_PlayJarHit, 790, struct Packet_S2C_PlayJarHit> {
  u32 jarPosition{};
  u32 jarType{};
  void wire(auto& io) { io(jarPosition, jarType); }
};

struct Packet_C2S_PlayJarbomb : Request<Packet_C2S_PlayJarbomb, 791, struct Packet_S2C_PlayJarBomb> {
  u32 jarType{};
  void wire(auto& io) { io(jarType); }
};

struct Packet_C2S_PlayJarReset : Request<Packet_C2S_PlayJarReset, 792, struct Packet_S2C_PlayJarReset> {
  u32 jarType{};
  void wire(auto& io) { io(jarType); }
};

BARE_QUICK(Packet_C2S_PlayJarLeave, 793);
BARE_QUICK(Packet_C2S_EnterTravelWorld, 1019);
BARE(Packet_C2S_PlayDice, 1020, struct Packet_S2C_PlayDice);

struct Packet_C2S_Gamble : Request<Packet_C2S_Gamble, 1021, struct Packet_S2C_Gamble> {
  u8 choice{};
  void wire(auto& io) { io(choice); }
};

struct Packet_C2S_ForceForward : Request<Packet_C2S_ForceForward, 1022, struct Packet_S2C_ForceFoward> {
  u8 face{};
  void wire(auto& io) { io(face); }
};

BARE(Packet_C2S_BuyHotel, 1023, struct Packet_S2C_BuyHotel);
BARE(Packet_C2S_GetTravelResult, 1024);
BARE(Packet_C2S_GetCambleCash, 1025, struct Packet_S2C_WinGamble);

struct Packet_C2S_TravelBattle : Request<Packet_C2S_TravelBattle, 1026> {
  u8 battle{};
  void wire(auto& io) { io(battle); }
};

BARE_NEW_OFFER(Packet_C2S_TravelBuyTimes, 1027, struct Packet_S2C_TravelBuyTimes);
BARE_QUICK(Packet_C2S_BlackShopMsg, 1028, struct Packet_S2C_TravelBlackShopMsg);
BARE(Packet_C2S_GetTerminalReward, 1030, struct Packet_S2C_ArriveTerminal);
BARE_QUICK(Packet_C2S_RedPacketsInfo, 1569, struct Packet_S2C_RedPacketsInfo);

struct Packet_C2S_RedPacketsGrab : Request<Packet_C2S_RedPacketsGrab, 1570, struct Packet_S2C_RedPacketsGrab> {
  u32 waveIndex{};
  void wire(auto& io) { io(waveIndex); }
};

BARE_QUICK(Packet_C2S_BorrowArrows_Infos, 1909, struct Packet_S2C_Borrow_Arrows_Infos);
BARE(Packet_C2S_BorrowArrows_Calcul, 1910, struct Packet_S2C_Borrow_Arrows_Calcul);

struct Packet_C2S_BorrowArrows_Sail
    : Request<Packet_C2S_BorrowArrows_Sail, 1911, struct Packet_S2C_Borrow_Arrows_Sail> {
  u32 position{};
  void wire(auto& io) { io(position); }
};

struct Packet_C2S_BorrowArrows_Buy_Times
    : Request<Packet_C2S_BorrowArrows_Buy_Times, 1913, struct Packet_S2C_Borrow_Arrows_Buy_Times> {
  u32 count{};
  void wire(auto& io) { io(count); }
};

BARE(Packet_C2S_BorrowArrows_Auto, 1914, struct Packet_S2C_Borrow_Arrows_Back);
BARE_QUICK(Packet_C2S_BorrowArrows_Exchange_Infos, 1915, struct Packet_S2C_Borrow_Arrows_ExchangeInfo);

struct Packet_C2S_BorrowArrows_Exchange_Award
    : Request<Packet_C2S_BorrowArrows_Exchange_Award, 1916, struct Packet_S2C_Borrow_Arrows_Exchange_Award> {
  u32 goodIndex{};
  u32 count{};
  void wire(auto& io) { io(goodIndex, count); }
};

BARE_QUICK(Packet_C2S_BorrowArrows_Rank, 1917, struct Packet_S2C_Borrow_Arrows_Rank);

}  // namespace Protocol
