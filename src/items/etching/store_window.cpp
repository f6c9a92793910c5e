#include "config/lookups/equipment_lookups.h"
#include "items/etching/etches.h"
#include "protocol/bag.h"
#include "protocol/etching.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/etch_popup.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace items {
namespace {

constexpr int kBoxTag = 19891004;
constexpr int kHighestToCompose = 24, kLowestToBreakDown = 2, kLowestToStepDown = 9;
constexpr Colour kYellow{255, 255, 0};

bool canCompose(int quality) {
  const int other = quality == kPlainQuality ? kHighQuality : kPlainQuality;
  const auto& store = GlobelValue::etchedsStorageAll;
  return std::any_of(store.begin(), store.end(), [other](const EtchedInfo& held) {
    const XmlRecord level = Etch{held.etchType, held.etchId}.level();
    return level && level.integer("quality") != other && level.integer("level") <= kHighestToCompose && held.count >= 2;
  });
}

// "3级攻击刻印", of the etch or of the one below it.
std::string nameOf(Etch etch, int firstNameNumber, int stepsDown = 0) {
  return Etch{etch.etchType, etch.etchId - stepsDown}.level().text("level") + etch.word("etched.text", firstNameNumber);
}

// All etches that the player holds, to compose, break down or step down.
class CCEtchedsStorageDialog : public CCDialogBase1 {
 public:
  CCEtchedsStorageDialog() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a183.png", {12, 22}, kBottomLeft),
        picture("UI/a/a177.png", {305, 57}).scaled(3.5f, 0.6f),
        label("etched.storage.text1", {85, 72}, 16, kYellow),
        label("etched.storage.text2", {213, 48}, 15).boxed(370, 33, Align::Left),
        button("c48", "etched.storage.text12", {450, 57}, calls<&CCEtchedsStorageDialog::menuCallbackExt>)
            .font(15, kCream),
        button("c48", "etched.storage.text11", {560, 57}, calls<&CCEtchedsStorageDialog::menuCallback>)
            .font(15, kCream),
    };
    sheets_.load("Image/Anim/kw_hc.plist");
    audio::preloadEffect(soundFile("Sound/5-Collect.mp3"));
    button(addPieces(this, kLayout),
           {.looks = "c48", .text = "etched.storage.text8", .at = {715, 35}, .colour = kCream},
           {this, &CCEtchedsStorageDialog::decompositionCallback})
        ->enableWhile({this, [this] { return selected_.etchId > 1; }});
    popup_ = add(make<CCEtchInfoPanel>(false, false), {632, 59}, 2);
    cells_ = list(this,
                  {.pos = {27, 87},
                   .view = {600, 335},
                   .grid = {7, 85, 90, 54, 36},
                   .id =
                       [this](int i) {
                         return idOf({store_[i].etchType, store_[i].etchId});
                       },
                   .cell = [this](int i) { return cellOf(store_[i]); },
                   .picked =
                       [this](int i) {
                         updateEtach({store_[i].etchType, store_[i].etchId});
                       },
                   .nonePicked =
                       [this] {
                         selected_ = {};
                         popup_->close();
                       }},
                  1);
    loadStore(Packet_C2S_EtchedHouseInfo());
  }

  void loadAllEtcheds(float) {
    if (!take<Packet_S2C_EtchedHouseMix>(this)) return;
    store_ = GlobelValue::etchedsStorageAll;
    cells_->reload(int(store_.size()));
    if (std::exchange(breakingDown_, false)) toast("etched.storage.text10", kEtchDoneGreen);
    ask<Packet_S2C_ShowJadesNum>(this, Packet_C2S_Show_jades_num(), &CCEtchedsStorageDialog::waitJadesNum,
                                 {.layer = true});
  }

  void waitJadesNum(float) { take<Packet_S2C_ShowJadesNum>(this); }

  void mixEtcheds(float) {
    if (!take<Packet_S2C_EtchedHouseAutoUpgrade>(this)) return;
    loadStore(Packet_C2S_EtchedHouseInfo());
    toast("etched.storage.text4", kEtchDoneGreen);
  }

  void mixEtchedsDegrade(float) {
    if (!take<Packet_S2C_EtchedHouseStampDegrade>(this)) return;
    toast(gameText("etched.storage.text18", stepDownCost_), kEtchDoneGreen);
    loadStore(Packet_C2S_EtchedHouseInfo());
  }

 private:
  void loadStore(const Packet& request) {
    ask<Packet_S2C_EtchedHouseMix>(this, request, &CCEtchedsStorageDialog::loadAllEtcheds, {.layer = true});
  }

  static Node* cellOf(const EtchedInfo& held) {
    MenuItem* cell = etchCell({held.etchType, held.etchId});
    label(cell, "*" + std::to_string(held.count), {cell->width() - 20, 20}, 30, kYellow);
    return cell;
  }

  void updateEtach(Etch etch) {
    selected_ = etch;
    popup_->showEtchInfo(etch.etchType, etch.etchId);
  }

  void confirm(const Text& text, Question::Form form, std::function<void(bool)> yes) {
    question(this, {.text = text, .form = form, .tag = kBoxTag, .yes = std::move(yes)});
  }

  void menuCallback() {
    if (!canCompose(kPlainQuality)) return toast("etched.storage.text5");
    confirm("etched.storage.text3.confirm", Question::LeftBlock, [this](bool) { compose(kPlainQuality); });
  }

  void menuCallbackExt() {
    if (!canCompose(kHighQuality)) return toast("etched.storage.text13");
    confirm("etched.storage.text14.confirm", Question::LeftBlock, [this](bool) { compose(kHighQuality); });
  }

  void compose(int quality) {
    ask(this, Packet_C2S_EtchedHouseAutoUpgrade::of(quality), &CCEtchedsStorageDialog::mixEtcheds);
    if (quality != kPlainQuality) return;
    composeSound_.play();
    toast("etched.storage.text4", kEtchDoneGreen);
  }

  void decompositionCallback() {
    const XmlRecord level = selected_.level();
    if (level.integer("quality") == kPlainQuality) offerBreakDown(selected_, level.integer("level"));
    if (level.integer("quality") == kHighQuality) offerStepDown(selected_, level.integer("level"));
  }

  void offerBreakDown(Etch etch, int level) {
    if (level < kLowestToBreakDown) return toast("etched.storage.text15");
    confirm(gameText("etched.storage.text9", nameOf(etch, 6), nameOf(etch, 6, 1)), Question::Line, [this, etch](bool) {
      breakingDown_ = true;
      loadStore(Packet_C2S_EtchedHouseDecompose::of(etch.etchType, etch.etchId));
    });
  }

  void offerStepDown(Etch etch, int level) {
    if (level < kLowestToStepDown) return toast("etched.storage.text16");
    auto jadeAt = [etch](int at) {
      return EquipmentLookups::getEtchXmlInfoByTypeAndLvl(etch.etchType, at).integer64("jade");
    };
    const i64 cost = 2 * jadeAt(level - 1) - jadeAt(level);
    confirm(gameText("etched.storage.text17", nameOf(etch, 9), nameOf(etch, 9, 1), cost), Question::LeftBlock,
            [this, etch, cost](bool) {
              if (u32(GlobelValue::clientOrangeNum) < cost) return toast("etched.zhuzao.text12");
              stepDownCost_ = cost;
              ask(this, Packet_C2S_EtchedHouseStampDegrade::of(etch.etchType, etch.etchId),
                  &CCEtchedsStorageDialog::mixEtchedsDegrade, {.layer = true});
            });
  }

  Sheets sheets_;
  ScreenSound composeSound_{"Sound/20-Reincarnation.mp3"};
  std::vector<EtchedInfo> store_;
  Etch selected_;
  CCEtchInfoPanel* popup_;
  ListView* cells_;
  i64 stepDownCost_ = 0;
  bool breakingDown_ = false;
};

const Door kDoor = door<CCEtchedsStorageDialog>("CCEtchedsStorageDialog");

}  // namespace
}  // namespace items
