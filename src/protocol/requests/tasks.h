#pragma once

// Requests about tasks, the tutorial, vitality and rewards to be drawn.

#include "protocol/wire.h"

namespace Protocol {

BARE(Packet_C2S_GlobalCompensationDraw, 93, struct Packet_S2C_GlobalCompensationDraw);

struct Packet_C2S_MonthCardDrawReward
    : Request<Packet_C2S_MonthCardDrawReward, 94, struct Packet_S2C_MonthCardDrawReward> {
  u32 card{};
  void wire(auto& io) { io(card); }
};

BARE_QUICK(Packet_C2S_LoadMainTask, 379, struct Packet_S2C_LoadMainTask);
BARE_QUICK(Packet_C2S_LoadDayTask, 380);

struct Packet_C2S_DrawMainTaskReward
    : Request<Packet_C2S_DrawMainTaskReward, 381, struct Packet_S2C_DrawMainTaskReward> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

BARE(Packet_C2S_DrawDayTaskReward, 382, struct Packet_S2C_DrawDayTaskReward);
BARE(Packet_C2S_CompleteTaskImmediately, 383);
BARE_NEW_OFFER(Packet_C2S_RefreshDayTask, 384);

struct Packet_C2S_AcceptMainTask : Quick<Packet_C2S_AcceptMainTask, 385> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_C2S_CancelMainTask : Quick<Packet_C2S_CancelMainTask, 386> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

struct Packet_C2S_DrawNewTaskReward : Request<Packet_C2S_DrawNewTaskReward, 387, struct Packet_S2C_DrawNewTaskReward> {
  u16 taskId{};
  void wire(auto& io) { io(taskId); }
};

BARE_QUICK(Packet_C2S_LoadNewDayTask, 388, struct Packet_S2C_LoadNewDayTask);

struct Packet_C2S_DrawNewDayTaskReward
    : Request<Packet_C2S_DrawNewDayTaskReward, 389, struct Packet_S2C_DrawNewDayTaskReward> {
  u32 taskType{};
  void wire(auto& io) { io(taskType); }
};

BARE(Packet_C2S_TaskSelectDoubleReward, 390, struct Packet_S2C_SelectTaskDoubleReward);

struct Packet_C2S_UpdateTutorialStep : Quick<Packet_C2S_UpdateTutorialStep, 409> {
  u32 key{};
  u32 value{};
  void wire(auto& io) { io(key, value); }
};

struct Packet_C2S_ExternalAccountGiftPay
    : Request<Packet_C2S_ExternalAccountGiftPay, 441, struct Packet_S2C_ExternalAccountGiftPay> {
  std::string code;
  void wire(auto& io) { io(chars<50>(code)); }
};

BARE_QUICK(Packet_C2S_OnlineRewardIndex, 539);

struct Packet_C2S_OnlineReward : Request<Packet_C2S_OnlineReward, 540, struct Packet_S2C_OnlineRewardOK> {
  u32 kind{};
  void wire(auto& io) { io(kind); }
};

BARE_QUICK(Packet_C2S_OnlineRewardBetaIndex, 541);

struct Packet_C2S_LoginReward : Request<Packet_C2S_LoginReward, 542> {
  u32 threshold{};
  void wire(auto& io) { io(threshold); }
};

BARE(Packet_C2S_OnlineRewardFirstPay, 543, struct Packet_S2C_OnlineRewardOK);
BARE(Packet_C2S_DrawOnlineReward, 544, struct Packet_S2C_DrawOnlineReward);
BARE(Packet_C2S_DrawVipReward, 545, struct Packet_S2C_DrawOnlineVipReward);

struct Packet_C2S_BuyVipRewardGift : Request<Packet_C2S_BuyVipRewardGift, 546, struct Packet_S2C_BuyVipRewardGift> {
  u32 vipLevel{};
  void wire(auto& io) { io(vipLevel); }
};

struct Packet_C2S_DrawSevenReward : Request<Packet_C2S_DrawSevenReward, 547> {
  u32 day{};
  u32 taskId{};
  void wire(auto& io) { io(day, taskId); }
};

BARE_QUICK(Packet_C2S_DrawSevenTaskInfo, 548);
BARE_QUICK(Packet_C2S_LoadVitality, 689, struct Packet_S2C_VitalityInfo);

struct Packet_C2S_TakeVitalityReward : Request<Packet_C2S_TakeVitalityReward, 690> {
  u32 points{};
  void wire(auto& io) { io(points); }
};

BARE(Packet_C2S_Checkin, 691);

struct Packet_C2S_TakeCheckinReward : Request<Packet_C2S_TakeCheckinReward, 692> {
  u32 days{};
  void wire(auto& io) { io(days); }
};

struct Packet_C2S_VitalityGetReward : Request<Packet_C2S_VitalityGetReward, 693, struct Packet_S2C_VitalityRewardGet> {
  u32 taskId{};
  void wire(auto& io) { io(taskId); }
};

// The purses over the city are tapped one after the other.
struct Packet_C2S_GetWalletReward : Quick<Packet_C2S_GetWalletReward, 1342> {
  u32 purseValue{};
  void wire(auto& io) { io(purseValue); }
};

}  // namespace Protocol
