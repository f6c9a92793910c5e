#include "config/lookups/equipment_lookups.h"
#include "config/lookups/store_lookups.h"
#include "items/etching/etches.h"
#include "protocol/etching.h"
#include "protocol/item.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/etch_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kUpgradeQuestion = 87, kBoxZ = 60, kCostTag = 666;
constexpr int kLowestToUpgrade = 8;
constexpr Colour kCaption{255, 255, 176};

// An etch that can be raised, in the store or in a piece.
struct CCEtchedsInfo {
  Etch etch;
  u32 uid = 0;
  std::string wearerName{};
};

bool isPlain(Etch etch) { return etch.level() && etch.level().integer("quality") != kHighQuality; }

std::vector<CCEtchedsInfo> upgradeableEtches() {
  std::vector<CCEtchedsInfo> all;
  for (Etch etch : singleEtches()) {
    if (etch.etchId >= kLowestToUpgrade && isPlain(etch)) all.push_back({etch});
  }
  for (const ItemData* piece : GlobelValue::getEtchedHouseItems()) {
    const bag::Detail* detail = bag::findDetail(piece->dbId);
    for (int notch = 0; detail && notch < kNotches; ++notch) {
      const Etch etch = etchIn(*detail, notch);
      if (etch.level().integer("level") < kLowestToUpgrade || !isPlain(etch)) continue;
      all.push_back(
          {etch, piece->dbId, piece->generalId ? StoreLookups::getGeneralInfo(piece->generalId).text("name") : ""});
    }
  }
  return all;
}

Node* cellOf(const CCEtchedsInfo& entry) {
  MenuItem* cell = etchCell(entry.etch);
  label(cell, entry.wearerName, {cell->width() / 2, -8}, 15)->setScale(1.4f);
  return cell;
}

// For pictures that other windows show in other sizes.
Node* addPanel(Node* parent, const char* file, Vec centre, Size size) {
  Node* panel = parent->add(make<Node>(), centre - size.centre());
  panel->setContentSize(size);
  picture(panel, file, size.centre())->stretchTo(size);
  return panel;
}

// Raises an etch to the high quality, at the same level.
class CCEtchedsUpgradeDialog : public CCDialogBase1 {
 public:
  CCEtchedsUpgradeDialog() { withFiles(this, {{"UI/a/a70{5..8}.png"}}, &CCEtchedsUpgradeDialog::loadRes); }

  void loadRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Nothing)) return;
    popup_ = add(make<CCEtchInfoPanel>(false, false), {632, 55}, 2);
    addUpgradePanel();
    addListPanel();
    sendLoadAllEtchedsMsg();
  }

  void loadAllEtcheds(float) {
    if (take<Packet_S2C_EtchedHouseMix>(this)) loadEquipInfoMsg();
  }

  void waitUpgradeMsg(float) {
    if (!take<Packet_S2C_EtchedHouseStampUpgrade>(this)) return;
    toast("etcheds.upgrade.text16", kEtchDoneGreen);
    sendLoadAllEtchedsMsg();
  }

 private:
  void addUpgradePanel() {
    Sprite* panel = picture(this, "UI/a/a705.png", {500, 243});
    Node* frame = addPanel(panel, "d733.png", {130, 250}, {236, 170});
    label(panel, "etcheds.upgrade.text4", {140, 300}, 18, kCaption);
    label(panel, "etcheds.upgrade.text6", {140, 240}, 18, kCaption);
    currentLine_ = label(panel, "etcheds.upgrade.text5", {140, 270}, 18, kCaption);
    upgradedLine_ = label(panel, "etcheds.upgrade.text5", {140, 210}, 18, kCaption);
    jadeCost_ = createCostSprite(panel, "etcheds.upgrade.text7", 160);
    coinCost_ = createCostSprite(panel, "etcheds.upgrade.text8", 120);
    button(addMenuTo(frame, 10),
           {.looks = "c207", .text = "etcheds.upgrade.text9", .at = {120, -80}, .size = 20, .colour = kCaption},
           {this, &CCEtchedsUpgradeDialog::menuCallBack});
  }

  static Label* createCostSprite(Node* panel, const char* caption, float y) {
    Sprite* row = picture(panel, "UI/a/a706.png", {135, y});
    label(row, caption, {40, row->height() / 2}, 18, {255, 204, 102});
    Label* value = label(row, "100", {150, row->height() / 2}, 18);
    value->setTag(kCostTag);
    return value;
  }

  void addListPanel() {
    static constexpr Piece kHints[] = {
        picture("UI/a/a708.png", {178, 50}),
        label("etcheds.upgrade.text2", {195, 35}, 18, {0, 255, 0}),
        label("etcheds.upgrade.text3", {195, 15}, 18, {255, 0, 0}),
    };
    Node* panel = addPanel(this, "UI/a/a208.png", {190, 220}, {360, 425});
    addPieces(panel, kHints);
    label(panel, "etcheds.upgrade.text1", {180, panel->height() - 10}, 18, kCaption);
    cells_ = list(panel,
                  {.pos = {20, 65},
                   .view = {350, 335},
                   .grid = {4, 85, 90, 54, 36},
                   .id = [this](int i) { return idOf(entries_[i].etch, entries_[i].uid); },
                   .cell = [this](int i) { return cellOf(entries_[i]); },
                   .picked = [this](int i) { updateEtchedPanelInfo(entries_[i]); },
                   .nonePicked =
                       [this] {
                         selected_ = {};
                         popup_->close();
                         for (Label* each : {currentLine_, upgradedLine_, jadeCost_, coinCost_}) each->setText("");
                       }},
                  10);
  }

  // The price is tested against the jade count, which no other window need have fetched.
  void sendLoadAllEtchedsMsg() {
    Packet_C2S_Show_jades_num().send();
    ask(this, Packet_C2S_EtchedHouseInfo(), &CCEtchedsUpgradeDialog::loadAllEtcheds, {.layer = true});
  }

  void loadEquipInfoMsg() {
    if (notchedPieces().empty()) return;
    CCProgress::openProgress();
    withDetails(this, notchedPieces(), [this] {
      entries_ = upgradeableEtches();
      cells_->reload(int(entries_.size()));
      CCProgress::closeProgress();
    });
  }

  void updateEtchedPanelInfo(const CCEtchedsInfo& entry) {
    selected_ = entry;
    popup_->showEtchInfo(entry.etch.etchType, entry.etch.etchId);
    updadeUpgradeEtchInfo(entry.etch);
  }

  void updadeUpgradeEtchInfo(Etch etch) {
    const XmlRecord level = etch.level();
    jadeCost_->setText(std::to_string(level.integer("jade")));
    coinCost_->setText(std::to_string(level.integer64("coin")));
    const std::string lead = gameText("etcheds.upgrade.text5") + etch.word("etched.text", 3) + "+";
    currentLine_->setText(lead + level.text("value"));
    if (etch.notch() < 0) return;
    const XmlRecord raised =
        EquipmentLookups::getEtchXmlInfoByTypeAndLvl(kFirstHighEtchKind + etch.notch(), level.integer("level"));
    if (raised) upgradedLine_->setText(lead + raised.text("value"));
  }

  void menuCallBack() {
    const XmlRecord level = selected_.etch.level();
    if (!level) return;
    const i64 jade = level.integer("jade"), coin = level.integer64("coin");
    if (u32(GlobelValue::clientOrangeNum) < jade) return toast("etcheds.upgrade.text11");
    if (player::silver() < coin) return toast("etcheds.upgrade.text12");
    if (dontAskAgain(kUpgradeQuestion)) return onOk(true);
    question(this, {.text =
                        [this] {
                          const XmlRecord next = selected_.etch.level();
                          return gameText("etcheds.upgrade.text10", next.integer("jade"), next.integer64("coin"),
                                          selected_.etch.word("etcheds.upgrade.text", 13));
                        },
                    .z = kBoxZ,
                    .tick = true,
                    .caption = "wifeandson.nonoitce222",
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool ticked) {
    setDontAskAgain(kUpgradeQuestion, ticked);
    ask(this, Packet_C2S_EtchedHouseStampUpgrade::of(selected_.uid, selected_.etch.etchType, selected_.etch.etchId),
        &CCEtchedsUpgradeDialog::waitUpgradeMsg, {.layer = true});
  }

  std::vector<CCEtchedsInfo> entries_;
  CCEtchedsInfo selected_;
  CCEtchInfoPanel* popup_ = nullptr;
  ListView* cells_ = nullptr;
  Label *currentLine_ = nullptr, *upgradedLine_ = nullptr, *jadeCost_ = nullptr, *coinCost_ = nullptr;
};

const Door kDoor = door<CCEtchedsUpgradeDialog>("CCEtchedsUpgradeDialog");

}  // namespace
}  // namespace items
