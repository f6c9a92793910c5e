#include "medals/medal_list.h"

#include "config/lookups/store_lookups.h"
#include "medals/medal_page.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/player.h"
#include "state/containers.h"
#include "state/medal_data.h"
#include "state/player.h"
#include "state/store/medal.h"
#include "ui/flows/show_area.h"
#include "ui/items/label_line.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace medals {

namespace {

constexpr int kMarkTag = 111, kQuestionZ = 2048;
constexpr Colour kNameBlue{0, 204, 255}, kGrey{179, 179, 179};

bool isCounted(int conditionType) {
  return !among(conditionType, {4, 11, 12, 13, 16, 17}) && (conditionType < 22 || conditionType > 27);
}

// The worn one first. What has gone into a senior medal is not offered again.
std::vector<int> listedWith(int wornId) {
  std::set<int> usedUp;
  std::vector<int> ids;
  if (wornId > 0 && medalOf(wornId)) ids.push_back(wornId);
  for (const MedalInfo* medal : MedalStore::medalList) {
    const XmlRecord record = StoreLookups::getMedalInfo(medal->medalId);
    if (medal->level > 0) usedUp.insert({record.integer("mm1"), record.integer("mm2")});
    if (record && !isWorn(medal->medalId)) ids.push_back(medal->medalId);
  }
  std::erase_if(ids, [&](int id) { return usedUp.contains(id) && !checkMedalIsOwner(id); });
  return ids;
}

// Says so itself if the city is too small.
bool mayBuy(int id) {
  const int needed = StoreLookups::getMedalInfoById(id).integer("level");
  if (player::cityLevel() < needed) toast(gameText("dialog.medal.text12", needed));
  return player::cityLevel() >= needed;
}

void addCondition(Node* item, const MedalInfo& medal) {
  const XmlRecord condition = StoreLookups::getMedalInfoById(medal.medalId).child("Condition");
  const std::string progress = isCounted(condition.integer("conditionType"))
                                   ? strf("%d/%d", medal.progress, condition.integer("count"))
                                   : gameText("dialog.medal.text5");
  labelAfter(label(item, "dialog.medal.text3", {150, 47}, 14, kGrey), progress, 14, {51, 204, 0});
  const Label* caption = label(item, "dialog.medal.text4", {150, 26}, 14, kGrey);
  label(item, condition.text("desc"), {caption->boundingBox().right() + 10, 26}, 14, kGrey, kLeft);
}

}  // namespace

// The chat channels in which to show a medal off.
class CCMedalShowArea : public ShowArea {
 public:
  CCMedalShowArea() : ShowArea("chat.showMedals", 235), name_(label(this, {}, {middle(), 215}, 14, kNameBlue)) {}

  void showItem(int id) {
    ShowArea::showItem(id);
    name_->setText(titleOf(id));
  }

 private:
  void send(u8 channel, u32 id) override { Packet_C2S_ShowMedal::of(channel, id).send(); }

  Label* name_;
};

MedalListPanel::MedalListPanel(CCMedalDialog* dialog)
    : ModalLayer({.back = "UI/a/a208.png", .dim = 150, .close = "c272", .closeInset = 0, .menuZ = 2}), dialog_(dialog) {
  const Rect area = background->boundingBox();
  label(this, "dialog.medal.title4", {400, area.top() - 11}, 14, kPaleYellow);
  list_ = list(this,
               {.pos = area.origin() + Vec{0, 45},
                .view = {area.width, std::max(area.height - 80, 0.f)},
                .grid = {1, 0, 130, area.width / 2, 65},
                .mark = "d601_2.png",
                .markScale = 1,
                .markTag = kMarkTag,
                .id = [this](int i) { return ids_[i]; },
                .cell = [this](int i) { return CreateMedalItem(*medalOf(ids_[i])); },
                .picked = [this](int i) { MenuCallBack(ids_[i]); },
                .nonePicked = [this] { selected_ = 0; }},
               1);
  action_ = button(menu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "dialog.medal.text6", {400, 60}, kNoTag, 18, kCream},
                   {this, &MedalListPanel::menuEquipCallback});
  showArea_ = add(make<CCMedalShowArea>(), {600, 100}, 4);
}

void MedalListPanel::updateInfos() {
  if (!dialog_) return;
  ids_ = listedWith(dialog_->selectedMedal());
  selected_ = 0;
  setModel(kEquip);
  showArea_->setVisible(false);
  list_->restart(ids_.size());
}

void MedalListPanel::refill() {
  if (!dialog_) return;
  ids_ = listedWith(dialog_->selectedMedal());
  list_->reload(ids_.size());
}

MenuItem* MedalListPanel::CreateMedalItem(const MedalInfo& medal) {
  const int id = medal.medalId;
  const bool onOffer = medal.slot == kOnOffer;
  MenuItem* item = button(nullptr, {.looks = "UI/a/a867_5.png", .tag = id}, {});
  label(item, titleOf(id), {item->width() / 2, item->height() - 13}, 14, kNameBlue);
  Sprite* icon = picture(item, iconOf(id), {50, 52.5f});

  const std::vector<EffectInfo> effects = MedalData::getMedalEffect(id);
  float y = 12.5f * (std::ssize(effects) + (onOffer ? 2 : 0) - 1) + 52.5f;
  for (const EffectInfo& effect : effects) {
    picture(item, "d1057_3.png", {120, y});
    labelAfter(label(item, effect.label, {130, y}, 14, kWhite, kLeft), effect.value, 14, kWhite);
    y -= 25;
  }

  if (onOffer) {
    icon->setOpacity(kFaint);
    addCondition(item, medal);
  } else {
    picture(item, "UI/a/a220.png", {item->width() - 15, item->height() - 17});
    button(addMenuTo<InScrollView<MyMenuNotPass>>(item, 1), {"c223", "eq9", {300, 20}, id, 16, {255, 255, 0}},
           {this, &MedalListPanel::showCallback});
  }
  return item;
}

void MedalListPanel::MenuCallBack(int id) {
  showArea_->setVisible(false);
  const MedalInfo* medal = medalOf(id);
  selected_ = medal ? id : 0;
  if (!medal) return;
  setModel(medal->slot == kOnOffer ? kBuy : medal->slot == kFree ? kEquip : kTakeOff);
  action_->setEnabled(model_ != kBuy || mayBuy(id));
}

void MedalListPanel::setModel(Model model) {
  constexpr const char* kCaptions[] = {"dialog.medal.text6", "dialog.medal.text8", "dialog.medal.text7"};
  model_ = model;
  if (Label* caption = captionOf(action_)) caption->setText(gameText(kCaptions[model - kEquip]));
}

void MedalListPanel::menuEquipCallback(Object*) {
  if (!dialog_ || !medalOf(selected_)) return;
  if (model_ == kBuy && medalOf(selected_)->slot != kOnOffer) return MenuCallBack(selected_);  // he has earned it since
  if (model_ == kBuy) return offerToBuy();
  changedSlot_ = dialog_->getSelPos();
  ask(this, Packet_C2S_HandleMedal::of(selected_, model_ == kEquip ? changedSlot_ + 1 : 0), &MedalListPanel::waitRes);
}

void MedalListPanel::offerToBuy() {
  const XmlRecord record = StoreLookups::getMedalInfoById(selected_);
  if (!record || !mayBuy(selected_)) return;
  const i64 price = priceOf(selected_);
  auto* box = make<CCOKDialog>(nullptr, gameText("dialog.medal.text9", price, record.text("name")),
                               gameText("dialog.medal.text10"));
  box->whenOk = {this, [this, id = selected_, price](bool) { buyMedal(this, id, price, false, [this] { refill(); }); }};
  box->closeWith(this);
  showOnScene(box, kQuestionZ);
}

void MedalListPanel::waitRes(float) {
  if (!take<Packet_S2C_HandleMedal>(this) || !dialog_) return;
  // He may choose for another slot already.
  changedSlot_ == dialog_->getSelPos() ? dialog_->ShowList(false) : refill();
  dialog_->showWornChange();
}

void MedalListPanel::menuCloseCallback(Object*) { dialog_ ? dialog_->ShowList(false) : removeFromParent(); }

void MedalListPanel::showCallback(Object* sender) { showArea_->showItem(tagOf(sender)); }

}  // namespace medals
