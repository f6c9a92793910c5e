#include "generals/tavern/general_table.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/open_requests.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kOkMenuTag = 111;
constexpr float kHoldSeconds = 1, kRepeatSeconds = 0.06f;

// Hands the stored points out: a tap on OK gives one step, and holding it counts more up.
class TavernAddAttrExt : public ModalLayer {
 public:
  explicit TavernAddAttrExt(CCTarvernDialog* owner) : ModalLayer(GeneralTable::frame()), owner_(owner) {
    CCTavernGeneralList::kTable.addHeadings(this);
    // This menu lets its touches go on, so that the dialog can time the hold.
    Menu* passing = addMenuTo<MyMenu>(this, 3);
    passing->setTag(kOkMenuTag);
    ok_ = button(passing,
                 {{"c47_1.png", "c47_2.png", "c47_3.png"}, "dialog.tavern.ok", {400, 50}, kNoTag, 18, kTavernCaption},
                 {this, &TavernAddAttrExt::menuCallback});
    ok_->enableWhile({this, [this] { return kind_->banked() >= kind_->step; }});
    for (int i = 0; i < std::ssize(kPointKinds); ++i) {
      const Vec at{130 + 180 * i, 405};
      kindBoxes_[i] = menu->add(make<TickBox>(false, TapCallback(this, &TavernAddAttrExt::menuBagCallback)), at, 0, i);
      label(this, gameText("dialog.tavern.addAtt1", Grant{kPointKinds[i].effect}.name(), kPointKinds[i].step),
            at + Vec{20, 0}, 14, kWhite, kLeft);
    }
    menuBagCallback(kindBoxes_.front());
  }

  void menuCloseCallback(Object*) override {
    if (owner_) owner_->createGeneralAtt();
    removeFromParent();
  }

  void menuBagCallback(Object* sender) {
    updateBagDisplay(static_cast<Node*>(sender)->tag());
    resetButtonInfo();
  }

  void updateBagDisplay(int index) {
    kind_ = &kPointKinds[index];
    for (TickBox* box : kindBoxes_) box->setTicked(box->tag() == index);
  }

  void resetButtonInfo() {
    endHold();
    if (generals_) generals_->removeFromParent();
    generals_ = add(make<CCTavernGeneralList>(kind_->effect), {}, 2);
  }

  bool onTouchBegan(const Touch&) override {
    if (ok_->isSelected()) {
      hold_ = kPending;
      steps_ = 1;
      schedule(&TavernAddAttrExt::att_add, kHoldSeconds);
    }
    return true;
  }
  void onTouchEnded(const Touch&) override {
    if (endHold() == kRepeating) send();
  }
  void onTouchCancelled(const Touch&) override {
    endHold();
    generals_->RefreshInfo();
  }

  void menuCallback() {
    if (hold_ != kPending) return;
    endHold();
    send();
  }

  void att_add(float) {
    unschedule(&TavernAddAttrExt::att_add);
    hold_ = kRepeating;
    schedule(&TavernAddAttrExt::monifyAddNum, kRepeatSeconds);
  }

  void monifyAddNum(float) {
    if (kind_->banked() < amount() + kind_->step) return stopAt("dialog.tavern.text10");
    const SGeneralInfo* general = generals_->selected();
    if (!general) return;
    if (amount() >= kind_->room(*general)) return stopAt("dialog.tavern.genneralAttr.full");
    ++steps_;
    generals_->RefreshInfo(amount());
  }

  void msgReceiveCallBack(float) {
    if (!take<Packet_S2C_TavernAttriAdd>(this)) return;
    if (!ok_->isSelected()) flash_.runOnceAnimation(this, {});
    generals_->RefreshInfo();
    const SGeneralInfo* general = generals_->selected();
    if (general && kind_->room(*general) > 0) return;
    endHold();
    generals_->refill();
  }

 private:
  enum Hold { kIdle, kPending, kRepeating };

  i64 amount() const { return steps_ * kind_->step; }

  Hold endHold() {
    unschedule(&TavernAddAttrExt::att_add);
    unschedule(&TavernAddAttrExt::monifyAddNum);
    return std::exchange(hold_, kIdle);
  }

  // Lifting the finger still gives what has been counted up.
  void stopAt(const char* limit) {
    unschedule(&TavernAddAttrExt::monifyAddNum);
    toast(limit, kToastGreen);
  }

  void send() {
    const SGeneralInfo* general = generals_->selected();
    if (!general) return;
    if (general->appointmentMark != 0) {
      toast("generalAppoint.error.att", kToastGreen);
    } else if (amount() <= kind_->banked() && !OpenRequests::shared().isOut({Packet_S2C_TavernAttriAdd::kId})) {
      return ask(this, Packet_C2S_TavernAttriAdd::of(general->generalId, kind_->effect, amount()),
                 &TavernAddAttrExt::msgReceiveCallBack);
    }
    generals_->RefreshInfo();
  }

  Weak<CCTarvernDialog> owner_;
  const PointKind* kind_ = kPointKinds;
  i64 steps_ = 1;
  Hold hold_ = kIdle;
  std::array<TickBox*, std::size(kPointKinds)> kindBoxes_;
  CCTavernGeneralList* generals_ = nullptr;
  MenuItem* ok_;
  GrantFlash flash_;
};

const Door kDoor = door("TavernAddAttrExt", [](const Open& o) -> Node* { return make<TavernAddAttrExt>(tavernOf(o)); });

}  // namespace
}  // namespace generals
