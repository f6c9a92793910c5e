#include "guide/advice/power_list.h"
#include "protocol/bag.h"
#include "protocol/beauties.h"
#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/general_soul.h"
#include "protocol/medals.h"
#include "protocol/ranking.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "protocol/training.h"
#include "state/bag.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace guide {

namespace {

using namespace Protocol;
using G = GlobelValue;

// Places in the server's sums.
enum Sum {
  kPlacedGenerals = 0,
  kGeneralLevels = 1,
  kEquipmentExtras = 3,
  kGeneralGrades = 4,
  kSoulLevels = 5,
  kEquipmentLevels = 6,
  kMedalLevels = 7,
  kResearchLevels = 9,
  kWifeLevels = 11,
};

float share(Sum sum, int full) { return full > 0 ? float(G::rankPowerProress.values[sum]) / full : 0; }

// Rates each source of fighting power for the city's level. It asks for what it needs one answer after the other.
class CCFightForceDialog : public ModalLayer {
 public:
  CCFightForceDialog() {
    withFiles(this, {{"UI/a/a136.png", "UI/a/a1164.png", "UI/a/a1165.png", "Image/ZhanLi/ZL_{01..12}.png"}},
              &Self::resCheck);
  }

 private:
  using Self = CCFightForceDialog;

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a136.png", .closeAt = {749, 439}});
    label(background, "fight.force.text1", {background->width() / 2, 420}, 16, kCream);
    ask(this, Packet_C2S_LoadRankPowerProress(), &Self::loadInfo, {.every = 0.05f});
  }

  // Goes on with `next` once the flag is up, and asks for what raises it if need be.
  void need(const u8& isLoaded, const Packet& request, void (Self::*next)()) {
    if (!isLoaded) request.send();
    pollUntil(
        this, [&isLoaded] { return isLoaded != 0; }, [this, next] { (this->*next)(); });
  }

  void loadInfo(float) {
    if (!take<Packet_S2C_RankPowerProgress>(this)) return;
    if (cityLevel >= 160) rates[kHorseRow].first = horseRating();
    getAllGeneralInfo();
  }

  void getAllGeneralInfo() {
    CCProgress::openProgress();
    need(G::isloadGenerals, Packet_C2S_AllGeneralInfo(), &Self::loadGenerals);
  }

  void loadGenerals() { need(G::isloadFormationInfo, Packet_C2S_AllFormationInfo(), &Self::loadFormaitions); }

  void loadFormaitions() {
    if (const Formation_Info* formation = roster::defaultFormation()) {
      rates[kFormationRow].first = share(kPlacedGenerals, 5);
      for (const FormationMember& member : formation->members) formationGenerals.push_back(member.generalId);
    }
    rates[kTrainingRow].first = share(kGeneralLevels, 5 * cityLevel);
    const int bestGrade = cityLevel < 20 ? 0 : cityLevel < 40 ? 1 : cityLevel < 155 ? 3 : 4;
    rates[kGeneralsRow] = {share(kGeneralGrades, 5 * bestGrade), cityLevel >= 80 ? float(skillLevels() / 500.0) : 0};
    need(G::isLoadItems, Packet_C2S_EquipmentLoadAll(), &Self::loadItems);
  }

  i64 skillLevels() const {
    i64 sum = 0;
    for (u32 id : formationGenerals) {
      if (const SGeneralInfo* general = roster::findGeneral(id)) sum += general->skillLevel;
    }
    return sum;
  }

  void loadItems() {
    for (u32 general : formationGenerals) {
      for (const ItemData* item : G::getGeneralItems(general)) {
        if (!bag::findDetail(item->dbId)) Packet_C2S_LoadSingleEquipmentInfo::of(item->dbId).send();
        wearsEquipment_ = true;
      }
    }
    if (cityLevel >= 20) return need(G::isloadTech, Packet_C2S_TechnologyLoad(), &Self::loadTechs);
    G::isloadTech = false;
    getEquipInfoRate();
  }

  void loadTechs() {
    rates[kResearchRow].first = share(kResearchLevels, 6 * (cityLevel / 4));
    cityLevel < 120 || formationGenerals.empty() ? getEquipInfoRate() : askForAward();
  }

  void askForAward() {
    ask(this, Packet_C2S_LoadRewardGeneralInfo::of(formationGenerals[loopIndex]), &Self::loadRewardGeneralInfo);
  }

  void loadRewardGeneralInfo(float) {
    if (!take<Packet_S2C_LoadRewardGeneralInfo>(this)) return;
    loopSum += G::g_RewardGeneralInfo.level;
    if (++loopIndex < formationGenerals.size()) return askForAward();
    rates[kAwardRow].first = loopSum / 1500;
    getEquipInfoRate();
  }

  void getEquipInfoRate() {
    Rating& rating = rates[kEquipmentRow];
    if (wearsEquipment_ && cityLevel >= 5) rating.first = share(kEquipmentLevels, 35 * std::min(cityLevel, 200));
    if (wearsEquipment_ && cityLevel >= 110) rating.second = share(kEquipmentExtras, 50 * cityLevel - 4500);
    if (cityLevel < 80) return getGeneralSoulnRate();
    ask(this, Packet_C2S_LoadMedalInfo(), &Self::loadMedalInfos);
  }

  void loadMedalInfos(float) {
    if (!take<Packet_S2C_MedalInfo>(this)) return;
    rates[kMedalRow].first = share(kMedalLevels, 200 * (cityLevel < 200 ? 6 : cityLevel < 240 ? 7 : 8));
    getGeneralSoulnRate();
  }

  void getGeneralSoulnRate() {
    if (cityLevel < 120 || formationGenerals.empty()) return getWifeAndSonRate();
    ask(this, Packet_C2S_GeneralSoulInfo(), &Self::loadGeneralSoulInfos);
  }

  void loadGeneralSoulInfos(float) {
    if (!take<Packet_S2C_GeneralSoulInfo>(this)) return;
    rates[kSoulRow].first = share(kSoulLevels, 250);
    getWifeAndSonRate();
  }

  void getWifeAndSonRate() {
    if (cityLevel < 120) return createFightForceList();
    ask(this, Packet_C2S_BosomFriendInfo(), &Self::loadWifeAndSonInfos);
  }

  void loadWifeAndSonInfos(float) {
    if (!take<Packet_S2C_BosomFriendInfo>(this)) return;
    i64 favour = 0;
    for (const BosomFriendInfo& beauty : G::bosomFriendInfo.friends) favour += beauty.favour;
    rates[kBeautyRow].first = favour / 900.f;
    if (cityLevel < 140) return createFightForceList();
    ask(this, Packet_C2S_BosomFriendSysInfo(), &Self::loadWifeInfos);
  }

  void loadWifeInfos(float) {
    if (!take<Packet_S2C_BosomFriendSysInfo>(this)) return;
    const u32 wife = G::bosomFriendSysInfo.wifeId;
    if (wife == 0) return createFightForceList();
    ask(this, Packet_C2S_BosomFriendPersonalInfo::of(wife), &Self::loadWifeInfos1);
  }

  void loadWifeInfos1(float) {
    if (!take<Packet_S2C_BosomFriendPersonalInfo>(this)) return;
    rates[kWifeRow].first = share(kWifeLevels, 105);
    createFightForceList();
  }

  void createFightForceList() {
    CCProgress::closeProgress();
    addChild(make<CCFightForceList>(Vec{60, 30}, this, rates), 1);
  }

  const int cityLevel = player::cityLevel();
  std::vector<u32> formationGenerals;
  bool wearsEquipment_ = false;
  size_t loopIndex = 0;
  float loopSum = 0;
  Ratings rates;
};

const Door kDoor = door<CCFightForceDialog>("CCFightForceDialog");

}  // namespace

}  // namespace guide
