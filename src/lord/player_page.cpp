#include "config/lookups/master_lookups.h"
#include "lord/colours.h"
#include "net/sdk_calls.h"
#include "platform/clock.h"
#include "protocol/character.h"
#include "protocol/master.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/player.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/lord_level.h"
#include "state/player.h"
#include "ui/kit/figures.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace lord {
namespace {

using namespace Protocol;

constexpr int kTitleTagBase = 520, kTickTag = 521, kTitleKinds = 3;
constexpr int kOverPageZ = 51, kAttackTab = 64, kLevelToChangeHead = 100;
constexpr Vec kHeadAt{95, 296};

struct Resource {
  const char* icon;
  i64 (*amount)();
  i64 (*cap)(int level) = nullptr;
  int capBuilding = 0;
  Colour colour = kParchment;

  std::string figure() const {
    const std::string held = std::to_string(amount());
    return cap ? held + "/" + std::to_string(cap(player::buildingLevel(capBuilding))) : held;
  }
};
constexpr Resource kResources[] = {
    {"d424.png", player::silver, CCDataUitls::getMaxCoin, 1},
    {"d422.png", player::food, CCDataUitls::getMaxFood, 2},
    {"d418.png", player::soldiers, CCDataUitls::getMaxArmyCount, player::kBarracks},
    {.icon = "d420.png", .amount = player::gold, .colour = kYellow},
    {"d421.png", player::merit},
    {"d419.png", player::prestige},
};

constexpr const char* kCountryFlags[] = {"d371.png", "d370.png", "d374.png", "d373.png"};

// Empty for a title that he doesn't hold.
std::string titleIcon(int kind) {
  const auto& titles = GlobelValue::s_masterTitleInfo;
  if (kind == 3) return titles.titleRank >= 1 && titles.titleRank <= 10 ? "d1080.png" : "";
  const u32 grade = kind == 1 ? titles.titleGrade1 : titles.titleGrade2;
  return grade >= 1 && grade <= 3 ? strf("d1030_%u.png", kind == 1 ? grade + 3 : grade) : "";
}

BitmapLabel* largeFigure(Node* parent, std::string text, Vec at, Colour colour) {
  BitmapLabel* figure = figureLabel(parent, std::move(text), at, kLabelZ);
  figure->setScale(1.1f);
  figure->setColour(colour);
  return figure;
}

// The player's own page: his date, purse, portrait and titles.
class CCPlayerInfoDialog : public ModalLayer {
  using Self = CCPlayerInfoDialog;

 public:
  CCPlayerInfoDialog() : ModalLayer({.back = "UI/a/a679.png", .at = {400, 230}, .closeAt = {760, 380}}) {
    button(menu, {"c223", "public.layer.charge", {550, 360}, kNoTag, 15, kCream}, {this, &Self::chargeCallback});
    ask(this, Packet_C2S_MasterLoadAllInfo(), &Self::loadStepExt);
    ask(this, Packet_C2S_MasterTitleInfo(), &Self::loadTitle);
    if (!GlobelValue::isloadRecruitGenerals) Packet_C2S_GetRecruitGeneral_Ids().send();
    schedule(&Self::loadStep);
  }

  void loadStep(float) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a123.png", {160, 300}),
        picture("UI/a/a115.png", {95, 290}),
        picture("d423.png", {215, 360}),
        picture("d372.png", {60, 255}),
    };
    unschedule(&Self::loadStep);
    addPieces(this, kLayout);
    const auto& date = GlobelValue::gameTime;
    label(this, std::to_string(date.year) + gameText(strf("playerinfo.year.season%d", date.season)), {95, 360}, 20,
          kPaleYellow);
    largeFigure(this, std::to_string(player::cityLevel()), {60, 255}, kPaleYellow);
    label(this, player::name(), {335, 360}, 20, kPaleYellow);
    for (int row = 0; row < std::ssize(kResources); ++row) addResource(row);
    if (size_t(player::country()) < std::size(kCountryFlags))
      picture(this, kCountryFlags[player::country()], {690, 280});

    MenuItem* gift = button(menu, {.looks = "c56", .at = {650, 360}}, {this, &Self::menuCallback});
    picture(gift, "f127.png", gift->contentSize().centre());

    follow(largeFigure(this, "", {95, 225}, kPaleYellow), [] {
      const std::tm time = clocks::local(clocks::phoneTime());
      return strf("%02d:%02d", time.tm_hour, time.tm_min);
    });
  }

  void loadStepExt(float) {
    if (!take<Packet_S2C_LoadMasterInfo>(this)) return;
    const auto& master = GlobelValue::s_loadMasterInfo;
    const i16 level = master.level;
    const std::string figures[] = {std::to_string(i16(master.infoValue)), std::to_string(level),
                                   strf("%d/%d", i32(master.exp), lordLevelExperience(level)),
                                   std::to_string(player::power())};
    for (int i = 0; i < std::ssize(figures); ++i) {
      const bool left = i < 2;
      const Vec at{left ? 340 : 550, i % 2 ? 140 : 180};
      picture(this, strf("d941_%d.png", i + 1), {left ? 240 : 440, at.y});
      picture(this, left ? "UI/a/a680.png" : "UI/a/a122.png", at);
      largeFigure(this, figures[i], at, kParchment);
    }
    addHead();
    button(menu, {"c232", "playerinfo.masterAtt", {98, 110}, kNoTag, 15, kParchment},
           {this, &Self::menuMasterInfoCallback});
    button(menu, {"c232", "playerinfo.changeMasterHead", {98, 158}, kNoTag, 15, kParchment},
           {this, &Self::menuChangeMastterHeadCallback})
        ->setVisible(player::cityLevel() >= kLevelToChangeHead);
  }

  void loadTitle(float) {
    if (!take<Packet_S2C_MasterTitleInfo>(this)) return;
    picture(this, "d941_5.png", {240, 100});
    Vec at{340, 100};
    for (int kind : {2, 1, 3}) {
      const std::string icon = titleIcon(kind);
      if (icon.empty()) continue;
      MenuItem* title =
          button(menu, {.looks = "c73", .at = at, .tag = kTitleTagBase + kind}, {this, &Self::menuSelectTitleCallback});
      const Vec middle = title->contentSize().centre();
      picture(title, icon, middle);
      picture(title, "d603.png", middle - Vec{0, 15})->setTag(kTickTag);
      at.x += 90;
    }
    tickChosenTitle();
  }

  void chargeCallback() { SdkCalls::payFromSdk("0", "0"); }
  void menuCallback() { openWindow("CCGiftDrawDialog", {.z = kOverPageZ}); }
  void menuMasterInfoCallback() { openTab(kAttackTab); }

  void menuChangeMastterHeadCallback() { ask(this, Packet_C2S_AskChestMasterHeadList(), &Self::waitAvatarList); }

  void waitAvatarList(float) {
    if (!take<Packet_S2C_MasterHeadpicChestList>(this)) return;
    openWindow("CCMasterHeadDialog", {.z = kOverPageZ});
    removeFromParent();
  }

  void menuSelectTitleCallback(Object* sender) {
    const auto* title = static_cast<Node*>(sender);
    if (title->childByTag(kTickTag)->visible()) return;
    Packet_C2S_MasterTitleSelect::of(title->tag() - kTitleTagBase).send();
    ask(this, Packet_C2S_MasterTitleInfo(), &Self::updateSelectTitle);
  }

  void updateSelectTitle(float) {
    if (take<Packet_S2C_MasterTitleInfo>(this)) tickChosenTitle();
  }

 private:
  void addResource(int row) {
    const Resource& resource = kResources[row];
    const Vec at{resource.cap ? 335 : 550, 325 - 40 * (row % 3)};
    picture(this, resource.icon, {215 + 240 * (row / 3), at.y});
    picture(this, resource.cap ? "UI/a/a121.png" : "UI/a/a122.png", at);
    if (!resource.cap || player::hasBuilding(resource.capBuilding))
      follow(largeFigure(this, "", at, resource.colour), [&resource] { return resource.figure(); });
  }

  void addHead() {
    const auto& worn = GlobelValue::s_sendMasterImg;
    if (const XmlRecord head = MasterLookups::getMasterHead(worn.headType, worn.headId))
      add(resources().spriteWithFile("Image/" + head.text("icon"), "d756.png"), kHeadAt, 1)->setScale(0.7f);
    picture(this, "f214_1.png", kHeadAt, kCentre, 5);
  }

  void tickChosenTitle() {
    for (u32 kind = 1; kind <= kTitleKinds; ++kind) {
      if (Node* title = menu->childByTag(kTitleTagBase + kind))
        title->childByTag(kTickTag)->setVisible(kind == GlobelValue::s_masterTitleInfo.selectedTitle);
    }
  }
};

const Door kDoor = door<CCPlayerInfoDialog>("CCPlayerInfoDialog");

}  // namespace
}  // namespace lord
