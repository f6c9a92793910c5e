#include "state/activity_data.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {

namespace {

using G = GlobelValue;

constexpr const char* kBack = "UI/a/a1183.png";
constexpr int kFirstPageTag = 100, kSilkBag = 60;
constexpr int kDiscountShopLevel = 40, kArrowShipLevel = 100;
constexpr Size kTabView{155, 370};
constexpr float kTabPitch = 60;

bool hasTimeLeft(const Protocol::Packet_S2C_ActivityDay& day) { return day.getLeftTime() > 0; }
bool runsFromLevel(const Protocol::Packet_S2C_ActivityDay& day, int level) {
  return day.value >= 0 && hasTimeLeft(day) && player::cityLevel() >= level;
}
bool isRegisteredOpen(int id) { return ActivityData::getInstance()->getActivityIsOpen(id); }

struct CentreTab {
  int id;
  const char* title;
  const char* page;
  bool (*isOpen)();
};

// From the top.
const CentreTab kTabs[] = {
    {78, "wishlantern.text1", "ActivityWishLanternLayer"_door, [] { return isRegisteredOpen(78); }},
    {43, "lucydial.newseven.text1", "NewActivitySevenStarChestDialog"_door,
     [] { return G::g_newSevenSpinWinState != 0; }},
    {37, "every.day.recharge.text1", "NewActivityDailyRecharge"_door, [] { return G::g_everyDayRechargeState != 0; }},
    {54, "continue.charge.text0", "NewAcitivityConCharge"_door, [] { return hasTimeLeft(G::g_activityContunityPay); }},
    {73, "continue.charge.text14", "NewAcitivityConChargeNew"_door,
     [] { return hasTimeLeft(G::g_activityContunityPayNew); }},
    {34, "dialog.investment.text0", "NewActivityInvestDialog"_door, [] { return G::s_silverInvestmentState != 0; }},
    {49, "dialog.newEveryStep.text11", "NewActivityBeaconFireDialog"_door, [] { return G::s_newEveryStepState != 0; }},
    {28, "dialog.everyStep.text1", "NewActivityEveryStep"_door, [] { return G::s_everyStepState != 0; }},
    {48, "dialog.specialBattle.text200", "NewActivityAttackYellowTurban"_door,
     [] { return G::g_newSevenSpinWinState1 != 0; }},
    {61, "discountshop.text01", "NewActivityDiscountShop"_door,
     [] { return runsFromLevel(G::s_activityDiscountShop, kDiscountShopLevel); }},
    {67, "borrow.arrow.title", "NewActivityArrowShip"_door,
     [] { return runsFromLevel(G::s_activityBorrowArrows, kArrowShipLevel); }},
    {35, "lucydial.seven.text1", "NewActivitySevenSpin"_door,
     [] { return G::g_sevenSpinWinState && hasTimeLeft(G::g_activitySevenSpinWin); }},
    {kSilkBag, "activity.new.jinnang", "NewActivityJinNang"_door,
     [] { return G::s_activityJINNANG.type == kSilkBag && hasTimeLeft(G::s_activityJINNANG); }},
    {75, "activity.new.firstChargeDouble", "NewActivityFirstChargeDoubleDialog"_door,
     [] { return isRegisteredOpen(75); }},
    {38, "", "NewActivitySignIn"_door, [] { return false; }},
};

}  // namespace

// The activities that run now: a column of tabs, and the chosen one's page beside it.
class NewActivityDialog : public ModalLayer {
 public:
  NewActivityDialog() { addDownloadFiles(); }

  void addDownloadFiles() { withFiles(this, {{kBack}}, &NewActivityDialog::resCheck); }
  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }
  void initUI();
  void CheckDelay(float);
  void checkActivitiesOpened();
  void addActivity(int id, const Text& title);
  void ItemActivityCallback(Object* sender);
  void ItemCloseCallback(Object*) { removeFromParent(); }

 private:
  CCScrollViewFix* column_ = nullptr;
  Menu* tabs_ = nullptr;
  float nextTabOffset_ = 0;
  MenuItem* selected_ = nullptr;
};

void NewActivityDialog::initUI() {
  addFrame({.back = kBack, .title = "activity.new.title", .titleSize = 14, .close = nullptr});
  button(addMenuTo(background), {.looks = "c52", .at = background->contentSize().corner() - Vec{15, 10}, .z = 1},
         {this, &NewActivityDialog::ItemCloseCallback});
  column_ = background->add(CCScrollViewFix::create(kTabView), {10, 20});
  column_->setDirection(ScrollView::kVertical);
  tabs_ = listMenu(column_);
  schedule(&NewActivityDialog::CheckDelay);
}

void NewActivityDialog::CheckDelay(float) {
  unschedule(&NewActivityDialog::CheckDelay);
  checkActivitiesOpened();
}

void NewActivityDialog::checkActivitiesOpened() {
  for (const CentreTab& tab : kTabs)
    if (tab.isOpen()) addActivity(tab.id, tab.title);
  if (!tabs_->children().empty()) ItemActivityCallback(tabs_->children().front());
}

void NewActivityDialog::addActivity(int id, const Text& title) {
  auto* tab = button(tabs_, {{"c273_1.png", "c273_2.png", "c273_2.png"}, title, {}, id, 18, kCream, 1},
                     {this, &NewActivityDialog::ItemActivityCallback});
  tab->setPosition({tab->width() / 2, -kTabPitch / 2 - nextTabOffset_});
  tab->enableWhile({this, [this, tab] { return tab != selected_; }});
  nextTabOffset_ += kTabPitch;

  const float height = std::max(nextTabOffset_, kTabView.height);
  column_->setContentSize({kTabView.width, height});
  column_->setContentOffset(column_->minContainerOffset());
  tabs_->setY(height);
}

void NewActivityDialog::ItemActivityCallback(Object* sender) {
  if (selected_) {
    if (Node* page = childByTag(kFirstPageTag + selected_->tag())) page->setVisible(false);
  }
  selected_ = static_cast<MenuItem*>(sender);

  const int id = selected_->tag();
  if (auto* page = child<NewActivityDialogBase>(kFirstPageTag + id)) {
    page->setVisible(true);
    return page->onShown();
  }
  for (const CentreTab& tab : kTabs) {
    Node* page = tab.id == id ? makeWindow(tab.page, {.opener = this}) : nullptr;
    if (page) add(page, NewActivityDialogBase::kPlace, background->z(), kFirstPageTag + id);
  }
}

static const Door kDoor = door<NewActivityDialog>("NewActivityDialog");

}  // namespace activity
