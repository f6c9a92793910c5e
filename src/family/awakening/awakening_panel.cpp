#include "family/awakening/awakening_panel.h"

#include "engine/quick_taps.h"
#include "family/prices.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "ui/kit/animations.h"

namespace family {
namespace {

constexpr int kOneKeyVip = 9, kOneKeyTag = 43, kKinds = 5, kSkillKind = 4, kLockedKind = 5;
constexpr float kIconWidth = 22;

struct Material {
  int costType, stock;
  const char* icon;
  Vec at;
};
constexpr Material kMaterials[] = {
    {26, 0, "d910_1.png", {130, 35}}, {27, 1, "d910_2.png", {230, 35}}, {28, 2, "d910_3.png", {330, 35}},
    {39, 4, "d910_4.png", {430, 35}}, {40, 5, "d910_5.png", {30, 15}},  {41, 6, "d910_6.png", {130, 15}},
};

const auto& state() { return GlobelValue::generalSchoolAwakeInfo; }

std::vector<int> firstOf(std::span<const u32> values, size_t count) {
  return {values.begin(), values.begin() + std::min(count, values.size())};
}

void fitIcon(Sprite* icon) {
  if (icon->width() > 0) icon->setScale(kIconWidth / icon->width());
}

Frames reveal(const char* prefix) { return {prefix + std::string("%02d.png"), 11, 0.55f}; }

const Door kDoor = door(
    "CCAwakenDialog", [](const Open& open) -> Node* { return make<CCAwakenDialog>(childIndexOf(open)); },
    R"({"child": 1})");

}  // namespace

// An icon and how much of it the player has.
class ResourceItem : public Node {
 public:
  explicit ResourceItem(const char* icon) : count_(label(this, {}, {20, 0}, 18, kYellow, kLeft)) {
    fitIcon(picture(this, icon, {}));
  }
  void setNum(i64 count) { count_->setText(std::to_string(count)); }

 private:
  Label* count_;
};

std::vector<int> awakeningEvents() { return firstOf(state().events, state().eventCount); }
std::vector<int> awakeningStudies() { return firstOf(state().studies, state().studyCount); }

std::string combinationGift(XmlRecord combination) {
  const XmlRecord reward = combination.child("Reward");
  const auto texts =
      CCDataTools::getRewardIconPathAndNameAndCount(reward.integer("costType"), reward.integer("minValue"));
  return texts.size() == 3 ? texts[1] + "*" + texts[2] : "";
}

void loadAwakeningSheets(Sheets& sheets) {
  sheets.load("Image/ChildTrain/childAwake1.plist");
  sheets.load("Image/ChildTrain/childAwake2.plist");
}

CCAwakenDialog::CCAwakenDialog(int childIndex) : childIndex_(childIndex) {
  GlobelValue::oneKeyTrainStatus = 0;
  loadAwakeningSheets(sheets_);
  build();
  // The panel that this one replaces opens the screen again as it leaves.
  scheduleOnce("load", 0, [this] { askRow(false); });
}

void CCAwakenDialog::build() {
  using Self = CCAwakenDialog;
  static constexpr Piece kLayout[] = {
      picture("UI/a/a475_1.png", {263, 344}),
      label("wifeandson.awaken.text3", {263, 344}, 18, {102, 255, 0}),
      schoolButton("c47", "wifeandson.awaken.text1", {90, 70}, calls<&Self::showRules>, kSchoolInk),
      schoolButton("c47", "wifeandson.awaken.text7", {270, 70}, calls<&Self::refreshCallBack>, kSchoolInk),
      schoolButton("c47", "wifeandson.awaken.text59", {460, 70}, calls<&Self::stopAwakeCallBack>, kSchoolInk),
      schoolButton("c235", "wifeandson.awaken.text6", {40, -35}, calls<&Self::showProgress>, kSchoolInk),
      schoolButton("c235", "wifeandson.awaken.text43", {310, -35}, calls<&Self::autoAwakenCallBack>, kSchoolInk)
          .tagged(kOneKeyTag),
  };
  panel_ = picture(this, "UI/a/a475.png", kSchoolPanelAt);
  menu_ = addPieces(panel_, kLayout, {.owner = this, .menu = addMenuTo<MyMenu>(panel_, 10)});
  menu_->childByTag(kOneKeyTag)->setVisible(player::vip() >= kOneKeyVip);
  freeStudies_ = textBlock(panel_, {}, {535, 105}, 16, kPaleYellow, {300, 19, Align::Left});
  freeRefresh_ = textBlock(panel_, {}, {340, 105}, 16, kPaleYellow, {300, 19, Align::Left});
  updateLeftTimes(0, true);
  effects_ = panel_->add(make<Node>(), {}, 108);
  addResources();
}

void CCAwakenDialog::addResources() {
  resources_.push_back(panel_->add(make<ResourceItem>("d906.png"), {30, 35}));
  for (const Material& each : kMaterials) resources_.push_back(panel_->add(make<ResourceItem>(each.icon), each.at));
  updateResourceInfo();
}

void CCAwakenDialog::updateResourceInfo() {
  resources_[0]->setNum(player::gold());
  for (int i = 1; const Material& each : kMaterials) resources_[i++]->setNum(materialCount(each.costType));
}

void CCAwakenDialog::updateLeftTimes(i64 studies, bool refreshIsFree) {
  freeStudies_->setText(gameText("wifeandson.awaken.text4", std::max<i64>(studies, 0), kFreeStudies));
  freeRefresh_->setText(gameText("wifeandson.awaken.text5", int(refreshIsFree), 1));
}

int CCAwakenDialog::specialSlot() { return std::max(i32(state().specialSlot), -1); }

int CCAwakenDialog::skillPrice(int skillId) {
  const XmlRecord awakened = CCDataTools::getChildAwakeSkillInfoBySkillId(skillId);
  return (awakened ? awakened : CCDataTools::getInheritInfoBySkillId(skillId)).integer("cost");
}

i64 CCAwakenDialog::materialCount(int costType) {
  for (const Material& each : kMaterials) {
    if (each.costType == costType) return GlobelValue::g_RewardGeneralResourceInfo.counts[each.stock];
  }
  return std::numeric_limits<i64>::max();
}

void CCAwakenDialog::loadAwakenInfoExt() {
  int kind = 0;
  for (int ident : awakeningStudies()) {
    if (!kind) kind = CCDataTools::getAwakenInfoById(ident).integer("effectValue");
  }
  const int special = specialSlot();
  if (kind == 2 || kind == 3) {
    for (int x : {340, 470, 600})
      playOnce(effects_, reveal(kind == 2 ? "QT132_00" : "QT133_00"), {x + (special ? 0 : 50), 440});
  }
  if (special) playOnce(effects_, reveal(special < 0 ? "QT137_00" : "QT134_00"), {730, 440});
  if (effects_->children().empty()) return loadAwakenInfo();
  scheduleOnce("revealed", reveal("").seconds, [this] { loadAwakenInfo(); });
}

void CCAwakenDialog::loadAwakenInfo() {
  effects_->removeAllChildren();
  updateLeftTimes(i64{kFreeStudies} - state().studiesUsed, !state().freeRefreshUsed);
  showSlots();
  unblock();
  quickTaps::cameUp();  // he has yet to see what a refresh would lose
  askThen(this, Protocol::Packet_C2S_LoadRewardResourceInfo(), [this] { updateResourceInfo(); });
  if (state().progress == kFullAwakening) {
    closeAutoAwaken();
    // Chosen again before its new stage has come, the child would be shown this panel over and over.
    pollUntil(
        this, [this] { return childOrBlank(childIndex_).stage != ChildStage::kAwakening; }, [this] { chooseAgain(); });
  } else if (run_) {
    beginAutoAwaken();
  }
}

void CCAwakenDialog::showSlots() {
  for (Weak<MenuItem>& slot : slots_) {
    if (slot) slot->removeFromParent();
    slot = nullptr;
  }
  const std::vector<int> next = CCDataTools::getEventIds(awakeningEvents());
  const int left = specialSlot() ? 70 : 130;
  for (int slot = 0; int ident : awakeningStudies()) {
    const XmlRecord study = CCDataTools::getAwakenInfoById(ident);
    hits_[slot] = std::count(next.begin(), next.end(), study.integer("effectType"));
    createStudyItem(slot, study, {left + 130 * slot, 245});
    ++slot;
  }
  if (specialSlot()) createStudySpecialItem({left + 390, 245});
}

MenuItem* CCAwakenDialog::createSlot(int slot, int kind, const Text& title, const std::string& icon, Vec at) {
  const std::string looks = strf("UI/a/a676_%d.png", kind);
  MenuItem* item = button(menu_, {.looks = looks, .at = at}, {this, [this, slot] { studyCallBack(slot); }});
  item->setContentSize({132, 174});
  label(item, title, {66, 157}, 18, kSchoolInk);
  schoolIcon(item, icon, {66, 99}, 0.9f);
  slots_[slot] = item;
  return item;
}

void CCAwakenDialog::createStudyItem(int slot, XmlRecord study, Vec at) {
  const int kind = study.integer("effectValue"), event = study.integer("effectType");
  if (kind < 1 || kind > kKinds) return;
  MenuItem* item =
      createSlot(slot, kind, CCDataTools::getEventInfo(event).text("name"), "Image/" + study.text("icon"), at);
  if (hits_[slot]) label(item, "wifeandson.awaken.text2", {71, 40}, 18, kSchoolInk);
  for (int x = 65; XmlRecord cost : study.children("Cost")) {
    const auto texts =
        CCDataTools::getRewardIconPathAndNameAndCount(cost.integer("costType"), cost.integer("minValue"));
    if (texts.size() != 3) continue;
    fitIcon(schoolIcon(item, texts[0], {x - 38, 17}));
    textBlock(item, cost.text("minValue"), {x, 17}, 16, kSchoolInk, {50, 19, Align::Left});
    x += 50;
  }
  picture(item, "d1057_1.png", {66, 0}, kCentre, 11);
  picture(item, "UI/a/a475_2.png", {66, 0}, kTop, 8);
  label(item, "wifeandson.awaken.text68", {66, -10}, 15, {240, 239, 239}, kCentre, 12);
  label(item, gameText("wifeandson.awaken.text7" + std::to_string(event)), {66, -30}, 15, {33, 234, 0}, kCentre, 12);
}

void CCAwakenDialog::createStudySpecialItem(Vec at) {
  const bool locked = specialSlot() < 0;
  MenuItem* item =
      locked ? createSlot(kSpecialSlot, kLockedKind, "wifeandson.awaken.text24", "Image/ChildTrain/xl049.jpg", at)
             : createSlot(kSpecialSlot, kSkillKind, "wifeandson.awaken.text25", "Image/ChildTrain/xl048.jpg", at);
  if (!locked) label(item, childSkillName(specialSlot()), {71, 40}, 18, kSchoolInk);
  const int price = locked ? kUnlockPrice : skillPrice(specialSlot());
  if (price == 0) return;
  picture(item, "d906.png", {45, 17}, kCentre, 1);
  textBlock(item, std::to_string(price), {85, 17}, 16, kSchoolInk, {50, 19, Align::Left});
}

void CCAwakenDialog::showRules() { openWindow("CCAwakenNoticeDialog", {.z = kSchoolZ}); }
void CCAwakenDialog::showProgress() { openWindow("CCAwakenProgressDialog", forChild(childIndex_)); }
void CCAwakenDialog::autoAwakenCallBack() { openWindow("OneKeyTrainAwakeLayer", {.z = kSchoolZ, .opener = this}); }

}  // namespace family
