#pragma once

// Requests about beauties, children and their cities.

#include "protocol/wire.h"

namespace Protocol {

BARE_QUICK(Packet_C2S_BosomFriendInfo, 939, struct Packet_S2C_BosomFriendInfo);
BARE_NEW_OFFER(Packet_C2S_BosomFriendSearch, 940, struct Packet_S2C_BosomFriendInfo);

struct Packet_C2S_BosomFriendNpcReward
    : Request<Packet_C2S_BosomFriendNpcReward, 941, struct Packet_S2C_BosomFriendNpcReward> {
  u32 personId{};
  void wire(auto& io) { io(personId); }
};

struct Packet_C2S_BosomFriendPersonalInfo
    : Quick<Packet_C2S_BosomFriendPersonalInfo, 942, struct Packet_S2C_BosomFriendPersonalInfo> {
  u32 beautyId{};
  void wire(auto& io) { io(beautyId); }
};

struct Packet_C2S_BosomFriendTalk : Request<Packet_C2S_BosomFriendTalk, 943> {
  u32 beautyId{};
  u32 kind{};
  u32 count{};
  void wire(auto& io) { io(beautyId, kind, count); }
};

BARE_QUICK(Packet_C2S_BosomFriendFamousInfo, 944, struct Packet_S2C_BosomFriendFamousInfo);

struct Packet_C2S_BosomFriendDearWith
    : Request<Packet_C2S_BosomFriendDearWith, 945, struct Packet_S2C_BosomFriendDearWith> {
  u32 beautyId{};
  u32 kind{};
  void wire(auto& io) { io(beautyId, kind); }
};

BARE_QUICK(Packet_C2S_BosomFriendSysInfo, 946, struct Packet_S2C_BosomFriendSysInfo);

struct Packet_C2S_BosomFriendMarry : Request<Packet_C2S_BosomFriendMarry, 947, struct Packet_S2C_BosomFriendMarry> {
  u32 answer{};
  void wire(auto& io) { io(answer); }
};

BARE_NEW_OFFER(Packet_C2S_BosomFriendAdvancedSearch, 948, struct Packet_S2C_BosomFriendInfo);
BARE_QUICK(Packet_C2S_BosomFriendNpcInfo, 949, struct Packet_S2C_BosomFriendNpcInfo);

struct Packet_C2S_BosomFriendDivorce
    : Request<Packet_C2S_BosomFriendDivorce, 950, struct Packet_S2C_BosomFriendDivorce> {
  u32 mode{};
  void wire(auto& io) { io(mode); }
};

struct Packet_C2S_BosomFriendBindGeneral
    : Request<Packet_C2S_BosomFriendBindGeneral, 952, struct Packet_S2C_BosomFriendBindGeneral> {
  u32 generalId{};
  u32 bosomFriendId{};
  u32 rowIndex{};
  void wire(auto& io) { io(generalId, bosomFriendId, rowIndex); }
};

BARE_QUICK(Packet_C2S_BosomFriendBindNumInfo, 953, struct Packet_S2C_BosomFriendBindGeneral);
BARE(Packet_C2S_BosomFriendBindNumAdd, 954, struct Packet_S2C_BosomFriendBindGeneralNum);
BARE_QUICK(Packet_C2S_BosomFriendRedFamousInfo, 955, struct Packet_S2C_BosomFriendRedFamousInfo);
BARE(Packet_C2S_BosomFriendWifeReset, 956, struct Packet_S2C_BosomFriendWifeReset);

struct Packet_C2S_BosomFriendSetWelcome : Quick<Packet_C2S_BosomFriendSetWelcome, 957> {
  u32 beautyId{};
  void wire(auto& io) { io(beautyId); }
};

BARE_QUICK(Packet_C2S_GeneralSchoolChildrenInfo, 959);

// Only proposes a name.
struct Packet_C2S_GeneralSchoolChildName
    : Quick<Packet_C2S_GeneralSchoolChildName, 960, struct Packet_S2C_GeneralSchoolChildName> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_GeneralSchoolChildCreate
    : Request<Packet_C2S_GeneralSchoolChildCreate, 961, struct Packet_S2C_GeneralSchoolChildCreate> {
  u32 childIndex{};
  Str<36> name;
  void wire(auto& io) { io(childIndex, name); }
};

struct Packet_C2S_GeneralSchoolChildTeacher
    : Request<Packet_C2S_GeneralSchoolChildTeacher, 962, struct Packet_S2C_GeneralSchoolProjectInfo> {
  u32 childIndex{};
  u32 teacherId{};
  void wire(auto& io) { io(childIndex, teacherId); }
};

struct Packet_C2S_GeneralSchoolProjectRefresh
    : NewOffer<Packet_C2S_GeneralSchoolProjectRefresh, 963, struct Packet_S2C_GeneralSchoolProjectInfo> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_GeneralSchoolProjectTrain : Request<Packet_C2S_GeneralSchoolProjectTrain, 964> {
  u32 childIndex{};
  u32 projectIndex{};
  void wire(auto& io) { io(childIndex, projectIndex); }
};

struct Packet_C2S_GeneralSchoolChildHead
    : Request<Packet_C2S_GeneralSchoolChildHead, 965, struct Packet_S2C_GeneralSchoolChildHead> {
  u32 childIndex{};
  u32 headId{};
  void wire(auto& io) { io(childIndex, headId); }
};

struct Packet_C2S_GeneralSchoolProjectTrainStage4
    : Request<Packet_C2S_GeneralSchoolProjectTrainStage4, 966, struct Packet_S2C_GeneralSchoolProjectInfo> {
  u32 childIndex{};
  u32 detailSeriesId{};
  void wire(auto& io) { io(childIndex, detailSeriesId); }
};

struct Packet_C2S_GeneralSchoolMakeGeneral
    : Request<Packet_C2S_GeneralSchoolMakeGeneral, 967, struct Packet_S2C_GeneralSchoolChildInfo> {
  u32 childIndex{};
  u32 choice{};
  void wire(auto& io) { io(childIndex, choice); }
};

struct Packet_C2S_GeneralSchoolChildRebuild : Request<Packet_C2S_GeneralSchoolChildRebuild, 968> {
  u32 childIndex{};
  u32 rebuildKind{};
  void wire(auto& io) { io(childIndex, rebuildKind); }
};

struct Packet_C2S_GeneralSchoolUseGodBless : Quick<Packet_C2S_GeneralSchoolUseGodBless, 969> {
  u32 childIndex{};
  u32 blessOn{};
  void wire(auto& io) { io(childIndex, blessOn); }
};

struct Packet_C2S_GeneralSchoolChildInfo
    : Quick<Packet_C2S_GeneralSchoolChildInfo, 971, struct Packet_S2C_GeneralSchoolChildInfo> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_GeneralSchoolChildOldInfo
    : Quick<Packet_C2S_GeneralSchoolChildOldInfo, 972, struct Packet_S2C_GeneralSchoolChildOldInfo> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_GeneralSchoolChildRename
    : Request<Packet_C2S_GeneralSchoolChildRename, 973, struct Packet_S2C_GeneralSchoolChildRename> {
  u32 childIndex{};
  Str<36> name;
  void wire(auto& io) { io(childIndex, name); }
};

// `childSlot` is the slot in the child's record, not the place in the list; only a real server can confirm that.
struct Packet_C2S_GeneralSchoolChildReBuildSkill : Request<Packet_C2S_GeneralSchoolChildReBuildSkill, 974> {
  u32 childSlot{};
  void wire(auto& io) { io(childSlot); }
};

// `childSlot` as above; only a real server can confirm it.
struct Packet_C2S_GeneralSchoolAwakeInfo
    : Request<Packet_C2S_GeneralSchoolAwakeInfo, 976, struct Packet_S2C_GeneralSchoolAwakeInfo> {
  u32 childSlot{};
  u32 refresh{};
  void wire(auto& io) { io(childSlot, refresh); }
};

struct Packet_C2S_GeneralSchoolAwakeTrain : Request<Packet_C2S_GeneralSchoolAwakeTrain, 977> {
  u32 childSlot{};
  u32 slotIndex{};
  void wire(auto& io) { io(childSlot, slotIndex); }
};

struct Packet_C2S_GeneralSchoolAwakeSkillChoose : Request<Packet_C2S_GeneralSchoolAwakeSkillChoose, 978> {
  u32 childIndex{};
  u32 skillId{};
  void wire(auto& io) { io(childIndex, skillId); }
};

struct Packet_C2S_RedChildCityRefresh : NewOffer<Packet_C2S_RedChildCityRefresh, 1669> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_RedChildCityChoose
    : Request<Packet_C2S_RedChildCityChoose, 1670, struct Packet_S2C_RedChildChooseResult> {
  u32 childIndex{};
  u32 cityId{};
  void wire(auto& io) { io(childIndex, cityId); }
};

struct Packet_C2S_RedChildCityPolicy
    : Request<Packet_C2S_RedChildCityPolicy, 1671, struct Packet_S2C_RedChildPolicyReturn> {
  u32 childIndex{};
  u32 policyNumber{};
  void wire(auto& io) { io(childIndex, policyNumber); }
};

struct Packet_C2S_RedChildCityExploreFinish
    : Request<Packet_C2S_RedChildCityExploreFinish, 1673, struct Packet_S2C_RedChildEventFinish> {
  u32 childIndex{};
  u32 incidentId{};
  void wire(auto& io) { io(childIndex, incidentId); }
};

struct Packet_C2S_RedChildCityNextSeason
    : Request<Packet_C2S_RedChildCityNextSeason, 1676, struct Packet_S2C_RedChildEnterNextSeason> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_RedChildCityGuide
    : Request<Packet_C2S_RedChildCityGuide, 1678, struct Packet_S2C_RedChildPolicyInfo> {
  u32 childIndex{};
  u32 policyNumber{};
  void wire(auto& io) { io(childIndex, policyNumber); }
};

struct Packet_C2S_RedChildCityTreature : NewOffer<Packet_C2S_RedChildCityTreature, 1681> {
  u32 childIndex{};
  u32 digKind{};
  void wire(auto& io) { io(childIndex, digKind); }
};

struct Packet_C2S_RedChildCityChildInfo : Quick<Packet_C2S_RedChildCityChildInfo, 1682> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

struct Packet_C2S_RedChildCityChooseSkill : Request<Packet_C2S_RedChildCityChooseSkill, 1683> {
  u32 childIndex{};
  u32 skillId{};
  void wire(auto& io) { io(childIndex, skillId); }
};

struct Packet_C2S_RedChildUseItem : Request<Packet_C2S_RedChildUseItem, 1684, struct Packet_S2C_RedChildUseitemReturn> {
  u32 itemId{608};
  u32 childIndex{};
  void wire(auto& io) { io(itemId, childIndex); }
};

struct Packet_C2S_RedChildPreview : Quick<Packet_C2S_RedChildPreview, 1685, struct Packet_S2C_RedChildPreviewReturn> {
  u32 childIndex{};
  void wire(auto& io) { io(childIndex); }
};

}  // namespace Protocol
