#include "config/colours.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/type_lookups.h"
#include "generals/stage/general_choice.h"
#include "generals/stage/stage_data.h"
#include "generals/stage/take_down.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/label_line.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace generals {
namespace {

using Data = GeneralAppointData;

constexpr u32 kEntryAnswer = Packet_S2C_GeneralAppointmentStage::kId,
              kPlacedAnswer = Packet_S2C_GeneralAppointStageUp::kId,
              kDownAnswer = Packet_S2C_GeneralAppointStageDown::kId,
              kUpgradeAnswer = Packet_S2C_GeneralAppointStageUpgrade::kId,
              kClearedAnswer = Packet_S2C_GeneralAppointStageCd::kId;
constexpr int kNotActivated = -1;
constexpr u32 kLacksMaterials = 1;
constexpr int kOverZ = 255, kContentTag = 123;
constexpr Colour kCaption{255, 255, 176}, kMet{0, 255, 24}, kUnmet{255, 51, 51};

const Packet_S2C_GeneralAppointmentStage& stage() { return GlobelValue::s_generalAppointmentStage; }
i64 waitOf(const InheritGeneralCell& cell) {
  return Data::getCdLeftTime(cell.cdEndTime) - GlobelValue::s_serverTimeDeltaT;
}
bool hasPurpleFor(XmlRecord level) { return i64{stage().purpleCount} >= level.integer("purpleNum"); }
bool hasCityFor(XmlRecord level) { return player::cityLevel() >= level.integer("cityLv"); }

std::string materialsOf(XmlRecord level) {
  std::string all;
  for (XmlRecord each : level.children("Reward")) {
    const auto texts =
        RewardLookups::getRewardIconPathAndNameAndCount(each.integer("costType"), each.integer("value"), false);
    if (texts.size() > 2) all += (all.empty() ? "" : ",") + texts[1] + "*" + texts[2];
  }
  return all;
}

Node* lockOf(int level) {
  Sprite* lock = spriteOf("d1316.png");
  label(lock, gameText("generalAppoint.openPos.lv", level), {lock->width() / 2, 5}, 16, {204, 240, 194}, {0.5f, 0});
  return lock;
}

// Lends the level of the player's best generals to those whom he places on it.
class GeneralAppointStageDialog : public CCDialogBase1 {
 public:
  GeneralAppointStageDialog() {
    withFiles(this, {{"UI/a/a12{57..60}.png", "UI/a/a1261_{1..2}.png"}}, &GeneralAppointStageDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    watchAnswers(this, {kEntryAnswer, kUpgradeAnswer, kPlacedAnswer, kDownAnswer, kClearedAnswer},
                 &GeneralAppointStageDialog::waitGeneralAppointStageInfo);
    Packet_C2S_GeneralExtraAppointmentStageEntry().send();
  }

  void waitGeneralAppointStageInfo(float) {
    const u32 answer =
        take(this, {kEntryAnswer, kUpgradeAnswer, kPlacedAnswer, kDownAnswer, kClearedAnswer}, {.any = true});
    if (answer == kEntryAnswer) return initUI();
    if (answer == 0 || !page_) return;
    if (answer != kUpgradeAnswer) return updateCellInfo(0);
    const auto& upgrade = GlobelValue::s_generalAppointStageUpgrade;
    if (upgrade.upgradeResult == kLacksMaterials)
      return toast("generalAppoint.upgrade.material.notEnough", kToastGreen);
    if (upgrade.stageLevel >= 0) updateStageState();
  }

  void updateCellInfo(float) {
    for (const InheritGeneralCell& cell : stage().inheritCells) updateInheritGeneral(cell);
  }

 private:
  // ---- The page

  void initUI() {
    if (page_) page_->removeFromParent();
    page_ = picture(this, "UI/a/a1260.png", {400, 220});
    MenuItem* help = button(addMenuTo(page_, kOverZ), {.looks = "c423", .tag = 3},
                            {this, [] { openWindow("GeneralAppointStageInstructDialog", {.z = kOverZ}); }});
    help->setPosition({help->width() / 2 + 5, page_->height() - help->height() / 2 - 5});
    heading_ = page_->add(make<Node>(), {}, 1);
    stage().stageLevel == kNotActivated ? showActiveRequirement() : updateStageState();
    addBaseGenerals();
    addAttributes();

    Sprite* mainGenerals = picture(page_, "UI/a/a1259.png", {page_->width() / 2 - 20, 0}, {0.5f, 0});
    Sprite* advisers = picture(page_, "UI/a/a1259.png", {page_->width() - 5, 0}, {1, 0});
    mainPositions_ = addPositions(mainGenerals, Data::kMainGeneral, Data::getMainGeneralData().count(), 300);
    adviserPositions_ = addPositions(advisers, Data::kAdviser, Data::getAdviserData().count(), 565);
    updateCellInfo(0);
    schedule(&GeneralAppointStageDialog::updateCellInfo, 1);
  }

  void addBaseGenerals() {
    constexpr Vec kSpots[] = {{100, 300}, {250, 280}, {400, 260}, {550, 280}, {700, 300}};
    const auto& base = stage().baseGenerals;
    for (u32 slot = 0; slot < std::size(kSpots); ++slot) {
      Sprite* spot = picture(page_, "d1311.png", kSpots[slot]);
      Sprite* holder = picture(spot, "d1312.png", spot->contentSize().centre() + Vec{0, 20});
      const auto found = std::find_if(base.begin(), base.end(), [slot](const auto& cell) { return cell.slot == slot; });
      if (slot >= base.size() || found == base.end() || found->generalId == 0) continue;
      if (Sprite* head = bandedHead(int(found->generalId))) holder->add(head, holder->contentSize().centre());
    }
  }

  void addAttributes() {
    Sprite* panel = picture(page_, "UI/a/a1258.png", {5, 0}, kBottomLeft);
    textBlock(panel, "generalAppoint.attr", {15, panel->height() - 5}, 18, kCream, {20}, {0.5f, 1});
    const auto& s = stage();
    const int quality = int(s.qualityType);
    std::vector<Run> values{
        {TypeLookups::getQualityTypeInfo(quality).text("name"), ColourTools::getQualityColor1(quality)}};
    for (u32 value : {s.inheritLevel, s.attr3Value, u32{s.attr4Value}, u32{s.attr5Value}, u32{s.attr6Value},
                      s.attr7Value, s.attr8Value})
      values.push_back({std::to_string(value)});
    for (size_t i = 0; i < values.size(); ++i) {
      const float y = 220 - 25.5f * i;
      label(panel, gameText("generalAppoint.attr" + std::to_string(i + 1)), {75, y}, 18);
      label(panel, values[i].text, {145, y}, 18, values[i].colour, kLeft);
    }
  }

  // One more than there are: the last says that more are to come.
  ListView* addPositions(Sprite* panel, int posType, int count, float x) {
    picture(panel, strf("d1314_%d.png", posType), {5, panel->height() - 2}, kTopLeft);
    auto position = [=, this](int index) {
      MenuItem* item =
          button(nullptr, {.looks = "d1315.png", .tag = index}, {this, [=, this] { ClickCell(posType, index); }});
      item->setEnabled(index < count);
      if (index == count) picture(item, "d1317.png", item->contentSize().centre(), kCentre, 1);
      return item;
    };
    return list(
        page_, {.pos = {x, 10}, .view = {200, 200}, .grid = {2, 95, 90, 45, 45}, .count = count + 1, .cell = position});
  }

  // ---- The stage's level

  void showActiveRequirement() {
    addLabelLine(heading_,
                 {{"generalAppoint.need1", kCaption},
                  {"generalAppoint.need2", {153, 0, 255}},
                  {"generalAppoint.need3", kCaption}},
                 {220, 400}, 18);
    button(addMenuTo(heading_), {"c235", "generalAppoint.active", {550, 400}, 1, 16},
           {this, &GeneralAppointStageDialog::menuCallback});
  }

  void updateStageState() {
    heading_->removeAllChildren();
    const int level = stage().stageLevel;
    Sprite* badge = picture(heading_, "UI/a/a1257.png", {150, 395});
    picture(badge, "d1313.png", {40, badge->height() / 2});
    label(badge, strf("Lv%d", level), {98, badge->height() / 2 + 5}, 14, {255, 255, 0});
    if (const XmlRecord bonus = Data::getGeneralAppointData(level)) {
      addLabelLine(heading_, {{"generalAppoint.allattack", kCaption}, {"+" + bonus.text("effectAttack") + "%", kMet}},
                   {220, 410}, 18, 5);
      addLabelLine(heading_, {{"generalAppoint.alldefense", kCaption}, {"+" + bonus.text("effectDefense") + "%", kMet}},
                   {220, 390}, 18, 5);
    }

    const bool canRise = level < Data::getMaxLv();
    button(addMenuTo(heading_), {"c333", "generalAppoint.upgrade", {410, 400}, 2, 16},
           {this, &GeneralAppointStageDialog::menuCallback})
        ->setEnabled(canRise);
    const XmlRecord next = Data::getGeneralAppointData(canRise ? level + 1 : level);
    if (!next) return;
    const std::string purple = std::to_string(stage().purpleCount) + "/" + next.text("purpleNum");
    const std::string city =
        canRise ? gameText("generalAppoint.nextLv1", next.text("cityLv")) : gameText("generalAppoint.maxLv1");
    addLabelLine(heading_, {{"generalAppoint.purpleNum"}, {purple, hasPurpleFor(next) ? kMet : kUnmet}}, {470, 410},
                 18);
    addLabelLine(heading_, {{"generalAppoint.nextLv"}, {city, hasCityFor(next) ? kMet : Colour{255, 255, 0}}},
                 {470, 390}, 18);
  }

  void menuCallback() {
    if (stage().stageLevel >= Data::getMaxLv()) return;
    const XmlRecord next = Data::getGeneralAppointData(stage().stageLevel + 1);
    if (!next) return;
    if (!hasPurpleFor(next)) return toast("generalAppoint.lackPurpleNum", kToastGreen);
    if (!hasCityFor(next)) return toast("generalAppoint.lackCityLv", kToastGreen);
    auto upgrade = [](bool) { Packet_C2S_GeneralAppointStageUpgrade().send(); };
    if (next.children("Reward").empty()) return upgrade(false);
    const auto offer = [] {
      return gameText("generalAppoint.upgrade.material",
                      materialsOf(Data::getGeneralAppointData(stage().stageLevel + 1)));
    };
    question(this, {.text = offer, .z = kOverZ, .yes = upgrade});
  }

  // ---- The positions

  void updateInheritGeneral(const InheritGeneralCell& cell) {
    const ListView* positions = cell.posType == Data::kMainGeneral ? mainPositions_ : adviserPositions_;
    auto* item = static_cast<MenuItem*>(positions->cell(int(cell.posIndex)));
    if (!item) return;
    if (Node* old = item->childByTag(kContentTag)) old->removeFromParent();
    const Vec middle = item->contentSize().centre();
    auto show = [item](Node* content, Vec at) { return item->add(content, at, 1, kContentTag); };

    const int need = Data::getPosLvNeed(int(cell.posType), int(cell.posIndex));
    const bool isLocked = player::cityLevel() < need;
    if (need > 0) item->setEnabled(!isLocked);  // the main building may rise meanwhile
    if (isLocked) {
      show(lockOf(need), middle);
    } else if (cell.generalId != 0) {
      if (Sprite* head = GeneralTools::createGeneralHeadpg(int(cell.generalId), true))
        show(head, middle)->setScale(0.9f);
    } else if (waitOf(cell) > 0) {
      Node* caption = show(labelOf("generalAppoint.cell.cd", 16, kUnmet), middle + Vec{0, 10});
      label(caption, shortClockText(waitOf(cell)), {caption->width() / 2, -20}, 16);
    } else {
      show(spriteOf("c495_1.png"), middle);
    }
  }

  void ClickCell(int posType, int posIndex) {
    posType_ = posType;
    posIndex_ = posIndex;
    const InheritGeneralCell cell = Data::getInheritCell(posType, posIndex);
    if (waitOf(cell) > 0) {
      const auto price = [=] {
        return Data::getClearCDCost(std::max<i64>(waitOf(Data::getInheritCell(posType, posIndex)), 0));
      };
      const auto offer = [price] { return gameText("generalAppoint.cell.clearcd", price()); };
      spend(this, {.price = price,
                   .pay = [this] { clearWait(); },
                   .box = {.text = offer, .form = Question::CentredBlock, .z = kOverZ}});
    } else if (cell.generalId != 0) {
      auto* dialog = GeneralAppointStageDownDialog::create(cell);
      dialog->setHandle({this, &GeneralAppointStageDialog::DownGeneral});
      showOnScene(dialog, kOverZ);
    } else {
      auto* dialog = ChooseGeneralDialog::create(posType);
      dialog->setHanle({this, &GeneralAppointStageDialog::ChooseGeneralHandle});
      showOnScene(dialog, kOverZ);
    }
  }

  void clearWait() { Packet_C2S_GeneralAppointStageCd::of(posType_, posIndex_).send(); }

  void DownGeneral() {
    askThen(this, Packet_C2S_GeneralAppointStageDown::of(posType_, posIndex_), nullptr, {.layer = true});
  }

  void ChooseGeneralHandle(int generalId) {
    askThen(this, Packet_C2S_GeneralAppointStageUp::of(posType_, posIndex_, generalId), nullptr, {.layer = true});
  }

  Sprite* page_ = nullptr;
  Node* heading_ = nullptr;
  ListView *mainPositions_ = nullptr, *adviserPositions_ = nullptr;
  int posType_ = 0, posIndex_ = 0;  // of the position last tapped
};

const Door kDoor = door<GeneralAppointStageDialog>("GeneralAppointStageDialog");

}  // namespace
}  // namespace generals
