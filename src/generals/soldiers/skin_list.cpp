#include "config/xml_config.h"
#include "generals/soldiers/soldiers_panel.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/skin.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/stretched.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kActiveSkinsAnswer = Packet_S2C_GeneralExtraSoldierSkinsInfo::kId,
              kOwnedSkinsAnswer = Packet_S2C_GeneralExtraSoldierAllSkinsInfo::kId;
constexpr int kNoSkin = -1, kFigureZ = 1021;
constexpr Size kRow{469, 124}, kView{490, 300};

// How a row looks, by whether the player owns its skin.
struct RowLook {
  const char *avatar, *plate, *slot;
  Colour caption, value, gain;
};
constexpr RowLook kOwned{"c260_1.png", "UI/a/a1001_1.png", "UI/a/a999_1.png", kPaleYellow, kWhite, {97, 244, 48}};
constexpr RowLook kLacking{"c260_1_1.png",  "UI/a/a1001_2.png", "UI/a/a999_2.png",
                           {229, 229, 229}, {244, 244, 244},    {146, 146, 146}};

void addRates(Node* row, XmlRecord skin, const RowLook& look) {
  const XmlRecord plain = CCDataTools::getSoldierInfo(skin.integer("connectSoldier"));
  if (!plain) return;
  const SoldierRates base = ratesOf(plain), own = ratesOf(skin);
  for (int k = 0; k < kSoldierRates; ++k) {
    Sprite* slot = picture(row, look.slot, {k % 2 ? 368.f : 188.f, 100.f - k / 2 * 38});
    const Vec middle = slot->contentSize().centre();
    label(slot, gameText(strf("ship.attr1.%d", k + 1)), {slot->width() / 5, middle.y}, 16, look.caption);
    label(slot, strf("%.2f", base[k]), middle + Vec{10, 0}, 16, look.value);
    if (own[k] != base[k]) label(slot, strf("+%.2f", own[k] - base[k]), middle + Vec{50, 0}, 16, look.gain);
  }
}

}  // namespace

// The skins that exist for a general's soldiers; those that the player owns can be put on and taken off.
class CCSkinList : public ModalLayer {
 public:
  using Groups = std::map<int, std::vector<int>>;  // the skins of each plain soldier

  // A soldier of 0 stands for both of the general's.
  CCSkinList(int generalId, int soldierId) : generalId_(generalId), soldierId_(soldierId) {
    withFiles(this,
              {{"UI/a/a999_1.png", "UI/a/a999_2.png", "UI/a/a1000.png", "UI/a/a1000_1.png", "UI/a/a1001_1.png",
                "UI/a/a1001_2.png"}},
              &CCSkinList::loadRes);
  }

  void loadRes(bool ok, int code);
  void waitExtraSoldierSkinsInfo(float);
  void waitNewerSkins(float);
  void waitActiveSkinsInfo(float);
  Groups getReinforcedPanelMsg(int generalId) const;
  static Groups setSkinSoldier(const std::vector<int>& types, int soldierId);
  bool isActiveBySoldierId(int skinId) const { return holds(active_, u32(skinId)); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { hideTip(); }
  void onTouchCancelled(const Touch&) override { hideTip(); }

 private:
  void initUI();
  void refreshLayer();
  Node* createItem(const std::vector<int>& skins);
  void addRow(Menu* rows, XmlRecord skin, float bottom, const RowLook& look);
  void addAvatar(Menu* avatars, XmlRecord skin, float bottom, const RowLook& look);
  void hideTip();

  void menutouchRectCallback(Object* row);
  void menuItemCallback(Object* avatar);
  void menuActiveCallback();
  void menuBackCallback() { removeFromParent(); }

  int generalId_, soldierId_, selected_ = kNoSkin;
  std::vector<u32> active_, owned_;
  std::vector<MenuItem*> avatars_;
  Weak<Node> tip_, selection_;
  MenuItem* action_ = nullptr;
  CCScrollViewFix* view_ = nullptr;
};

static const Door kDoor = door(
    "CCSkinList",
    [](const Open& o) -> Node* { return make<CCSkinList>(jsonInt(o.p, "generalId"), jsonInt(o.p, "soldierId")); },
    R"({"generalId": 4})");

void CCSkinList::loadRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  initUI();
  ask(this, Packet_C2S_GeneralExtraSoldierSkinsInfo::of(generalId_), {kActiveSkinsAnswer, kOwnedSkinsAnswer},
      &CCSkinList::waitExtraSoldierSkinsInfo);
  watchAnswers<Packet_S2C_GeneralExtraSoldierSkinsInfo>(this, &CCSkinList::waitNewerSkins);
}

void CCSkinList::initUI() {
  addFrame({.back = "UI/a/a665.png", .at = {547, 223}, .close = nullptr});
  const float x = background->width() / 2, height = background->height();
  label(background, "skin.text2", {x, 413}, 14, kPaleYellow);
  picture(background, "UI/a/a854.png", {x, height / 5});
  label(background, "skin.text6", {x, 15}, 16, {255, 0, 0});
  Menu* buttons = addMenuTo<MyMenu>(background);
  const float y = height * 0.1f + 10;
  button(buttons, {.looks = "c48", .text = "general.Reinforced.back", .at = {x + 90, y}, .size = 20},
         {this, &CCSkinList::menuBackCallback});
  action_ = button(buttons, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "skin.text7", {x - 90, y}, kNoTag, 20},
                   {this, &CCSkinList::menuActiveCallback});
  action_->enableWhile({this, [this] { return selected_ != kNoSkin; }});
  view_ = background->add(make<CCScrollViewFix>(kView), {0, 100});
  view_->setDirection(ScrollView::kVertical);
}

void CCSkinList::waitExtraSoldierSkinsInfo(float) {
  if (!take(this, {kActiveSkinsAnswer, kOwnedSkinsAnswer})) return;
  owned_ = GlobelValue::s_generalExtraSoldierAllSkins.soldierSkinIds;
  refreshLayer();
  view_->scrollToStart();
}

// A rebuild of soldiers asks about its own general, and that answer may have come first.
void CCSkinList::waitNewerSkins(float) {
  if (take<Packet_S2C_GeneralExtraSoldierSkinsInfo>(this) && !avatars_.empty()) refreshLayer();
}

CCSkinList::Groups CCSkinList::getReinforcedPanelMsg(int generalId) const {
  const auto typeOf = [](int id) { return CCDataTools::getSoldierInfo(id).integerOr("type", -1); };
  if (soldierId_ != 0) return setSkinSoldier({typeOf(soldierId_)}, soldierId_);
  const SGeneralInfo* general = roster::findGeneral(generalId);
  return general ? setSkinSoldier({typeOf(general->soldierId1), typeOf(general->soldierId2)}, 0) : Groups();
}

CCSkinList::Groups CCSkinList::setSkinSoldier(const std::vector<int>& types, int soldierId) {
  Groups groups;
  for (XmlRecord soldier : config::table(XML_NAME::Soldier).children("Soldier")) {
    const int skinKind = soldier.integer("isSkin"), plain = soldier.integer("connectSoldier");
    if ((skinKind == 1 || skinKind == 2) && holds(types, soldier.integer("type")) && (!soldierId || plain == soldierId))
      groups[plain].push_back(soldier.ident());
  }
  return groups;
}

void CCSkinList::refreshLayer() {
  constexpr float kHeader = 25, kStep = 125;
  active_ = GlobelValue::s_generalExtraSoldierSkinsInfo.soldierSkinIds;
  view_->container()->removeAllChildren();
  avatars_.clear();
  const Groups groups = getReinforcedPanelMsg(generalId_);
  float top = 0;
  for (const auto& [plain, skins] : groups) top += kHeader + kStep * skins.size();
  view_->setContentSize({489, top});
  for (const auto& [plain, skins] : groups) {
    const float height = kHeader + kStep * skins.size();
    view_->add(createItem(skins), {kRow.width / 2 + 10, top - height / 2 - 5});
    top -= height;
  }
}

Node* CCSkinList::createItem(const std::vector<int>& skins) {
  Node* frame = stretched("UI/a/a1000.png", {{20, 20}, {437, 220}}, {kRow.width, kRow.height * skins.size() + 23});
  Menu* rows = listMenu(frame);
  Menu* avatars = listMenu(frame);
  for (size_t i = 0; i < skins.size(); ++i) {
    const XmlRecord skin = CCDataTools::getSoldierInfo(skins[i]);
    const RowLook& look = holds(owned_, u32(skins[i])) ? kOwned : kLacking;
    addRow(rows, skin, kRow.height * i, look);
    addAvatar(avatars, skin, kRow.height * i, look);
    if (i + 1 < skins.size()) continue;
    label(frame, CCDataTools::getSoldierInfo(skin.integer("connectSoldier")).text("name"),
          {frame->width() / 2, frame->height() - 13}, 16, look.caption);
  }
  return frame;
}

void CCSkinList::addRow(Menu* rows, XmlRecord skin, float bottom, const RowLook& look) {
  const TapCallback tap{this, &CCSkinList::menutouchRectCallback};
  auto* row = make<SpriteItem>(stretched(look.plate, {{5, 5}, {22, 22}}, kRow), nullptr, nullptr, tap);
  rows->add(row, kRow.centre() + Vec{0, bottom}, 0, skin.ident());
  row->setEnabled(&look == &kOwned);
  addRates(row, skin, look);
  if (isActiveBySoldierId(skin.ident())) picture(row, "d1153.png", {448, 103}, kCentre, kLabelZ);
  if (skin.ident() == selected_) menutouchRectCallback(row);
}

void CCSkinList::addAvatar(Menu* avatars, XmlRecord skin, float bottom, const RowLook& look) {
  MenuItem* avatar = button(avatars, {.looks = look.avatar, .at = {52, bottom + 61}, .tag = skin.ident()},
                            {this, &CCSkinList::menuItemCallback});
  avatars_.push_back(avatar);
  avatar->add(resources().spriteWithFile(CCDataTools::getSoldierIconPath(skin)), {avatar->width() / 2, 75});
  if (&look == &kLacking) avatar->add(make<ColourLayer>(kBlack, 127, avatar->contentSize()), {});
  label(avatar, skin.text("name"), {avatar->width() / 2, 22}, 14, look.caption);
}

void CCSkinList::menutouchRectCallback(Object* sender) {
  auto* row = static_cast<Node*>(sender);
  if (selection_) selection_->removeFromParent();
  selection_ = picture(row, "d601_4.png", kRow.centre());
  selected_ = row->tag();
  captionOf(action_)->setText(gameText(isActiveBySoldierId(selected_) ? "skin.text8" : "skin.text7"));
}

void CCSkinList::menuItemCallback(Object* avatar) {
  const std::string file = CCDataTools::getSoldierInfo(static_cast<Node*>(avatar)->tag()).text("file");
  openWindow("CCShowSuperGeneral"_door,
             {.z = kFigureZ, .p = jsonOf({{"name", file.size() > 2 ? file.substr(2) : ""}})});
}

void CCSkinList::menuActiveCallback() {
  const auto send = [this](const Packet& request) {
    ask<Packet_S2C_GeneralExtraSoldierACTIVESkin>(this, request, &CCSkinList::waitActiveSkinsInfo, {.layer = true});
  };
  if (isActiveBySoldierId(selected_))
    return send(Packet_C2S_GeneralExtraSoldierUnActiveSkin::of(generalId_, selected_));
  send(Packet_C2S_GeneralExtraSoldierActiveSkin::of(generalId_, selected_));
}

void CCSkinList::waitActiveSkinsInfo(float) {
  if (!take<Packet_S2C_GeneralExtraSoldierACTIVESkin>(this)) return;
  refreshLayer();
  if (auto* panel = findNamed<GeneralSoldiersPanel>(GeneralSoldiersPanel::kName))
    panel->updateGeneralSoldiers(panel->generalId());
}

// The menus have seen the touch by now.
bool CCSkinList::onTouchBegan(const Touch& touch) {
  for (MenuItem* avatar : avatars_) {
    if (!avatar->isSelected() || tip_) continue;
    tip_ = picture(avatar, "d679.png", {0, 25}, kLeft, kLabelZ + 1);
    textBlock(tip_, soldierDescription(CCDataTools::getSoldierInfo(avatar->tag())), {0, 20}, 15, kPaleYellow,
              {460, 0, Align::Left}, kLeft);
  }
  return ModalLayer::onTouchBegan(touch);
}

void CCSkinList::hideTip() {
  if (Node* tip = std::exchange(tip_, nullptr)) tip->removeFromParent();
}

}  // namespace generals
