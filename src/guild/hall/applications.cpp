#include "config/lookups/master_lookups.h"
#include "guild/hall/auto_accept.h"
#include "guild/hall_page.h"
#include "guild/parts.h"
#include "guild/standing.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "ui/kit/kept.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace guild {

namespace {

constexpr u32 kIds = Packet_S2C_LoadAllCropsApplyMemberId::kId, kNewApplication = Packet_S2C_ApplyJoinCrops::kId,
              kAccepted = Packet_S2C_ConfirmApply::kId, kRefused = Packet_S2C_RefuseApply::kId;
constexpr int kPerPage = 15, kColumns = 3, kSettingsZ = 1000;
constexpr float kRowY = 39, kPanelHeight = 360;
constexpr char kSwitchedOff[] = "-1,-1";

const std::vector<u64>& applicantIds() { return GuildStore::loadAllCropsApplyMemberId.applicantIds; }
const auto& applicants() { return GuildStore::loadCropsApplyMemberInfoPerPage.applicants; }

}  // namespace

// The chosen applicant.
class CropApplyInfo : public FactPanel {
 public:
  CropApplyInfo() : FactPanel("lk.cropapply.player", "lk.cropapply.name", 5, kPanelHeight) {}

  void show(const CropsApplyMemberInfo* who) {
    if (!who) return showValues({});
    showValues({who->name, std::to_string(who->level),
                MasterLookups::getPrestigeInfo(who->prestige).textOr("name", gameText("dialog.official.temp1")),
                std::to_string(who->power), whereabouts(who->worldId, who->areaIndex, "area.feudatory.locate")});
  }
};

// A page of applicants' names.
class CropApplyList : public Layer {
 public:
  static inline ForPlayer<int> index;

  explicit CropApplyList(CropApplyInfo* panel) : panel_(panel) {
    addTitledBack(this, "UI/a/a173.png", "lk.cropapply.lab1", {547, kPanelHeight});
    Menu* menu = addMenuTo(this, 1);
    for (int row = 0; row < kPerPage; ++row) {
      const Vec at{103 + 170 * (row % kColumns), 295 - 60 * (row / kColumns)};
      MenuItem* item = button(menu, {{"c64_1.png", "c64_2.png", "c64_2.png"}, {}, at, row},
                              {this, &CropApplyList::menuItemCallBack});
      label(item, {}, item->contentSize().centre(), 18, kPaleYellow);
      item->setVisible(false);
      rows_.push_back(item);
    }
    watchAnswers<Packet_S2C_LoadCropsApplyMemberInfoPerPage>(this, &CropApplyList::waitInfo, 0.1f);
  }

  void waitInfo(float) {
    if (!take<Packet_S2C_LoadCropsApplyMemberInfoPerPage>(this)) return;
    shown_ = applicants();
    for (size_t row = 0; row < rows_.size(); ++row) {
      rows_[row]->setVisible(row < shown_.size());
      if (row < shown_.size()) captionOf(rows_[row])->setText(shown_[row].name);
    }
    choose(choice_.among(shown_, &CropsApplyMemberInfo::playerId));
  }

  void menuItemCallBack(Object* row) { choose(tagOf(row)); }

  int pageOfChosen(int shown) const { return choice_.pageAmong(applicantIds(), kPerPage, shown); }
  void beginPage() { choice_.restart(); }

  // Null if a reload has left the choice beyond the page, or he no longer applies.
  const CropsApplyMemberInfo* selected() const {
    const bool onPage = index >= 0 && index < std::ssize(shown_);
    return onPage && holds(applicantIds(), shown_[index].playerId) ? &shown_[index] : nullptr;
  }

 private:
  void choose(int row) {
    index = chooseOne(rows_, index, row);
    panel_->show(selected());
    if (selected()) choice_.set(selected()->playerId);
  }

  CropApplyInfo* panel_;
  Choice choice_;
  std::vector<MenuItem*> rows_;
  std::vector<CropsApplyMemberInfo> shown_;
};

// Who wants to join the player's guild.
class CCCropApplyListDialog : public HallPage, public OnAutoReceiveConfirm {
 public:
  CCCropApplyListDialog();

  void menuConfirmCallBack(Object*) { decide<Packet_C2S_ConfirmApply>(); }
  void menuRefuseCallBack(Object*) { decide<Packet_C2S_RefuseApply>(); }
  void menuPageCallBack(Object* sender);
  void menuAutoReceiveCallback(Object*);
  void onAutoReceiveConfirm(int level, int contribution) override { sendSetting(strf("%d,%d", level, contribution)); }
  void waitInfo(float);
  void waitAutoJionSetting(float);
  void listener(float);

 private:
  template <class Decision>
  void decide() {
    if (grid_->selected() && isMember()) Decision::of(grid_->selected()->playerId).send();
  }
  void loadPage();
  void sendSetting(const std::string& setting);

  CropApplyList* grid_;
  Pager pager_{.per = kPerPage};
  PageButtons pages_;
  MenuItem* automatic_;
  bool acceptsUnasked_ = false;
};

CCCropApplyListDialog::CCCropApplyListDialog() {
  using Self = CCCropApplyListDialog;
  grid_ = add(make<CropApplyList>(add(make<CropApplyInfo>(), {559, 70})), {13, 70});
  Menu* row = addMenuTo(this, 1);
  pages_ = {row, {235, kRowY}, {335, kRowY}, {this, &Self::menuPageCallBack}};
  for (MenuItem* item :
       {button(row, {kRedButton, "lk.cropapply.ratify", {610, kRowY}}, {this, &Self::menuConfirmCallBack}),
        button(row, {kPlainButton, "lk.cropapply.refuse", {730, kRowY}}, {this, &Self::menuRefuseCallBack})}) {
    item->setVisible(isOfficer());
    item->enableWhile({grid_, &CropApplyList::selected});
  }
  automatic_ = button(row, {"c48", "lk.cropapply.autoreceive", {75, kRowY}}, {this, &Self::menuAutoReceiveCallback});
  automatic_->setVisible(false);

  watchAnswers(this, {kIds, kNewApplication, kAccepted, kRefused}, &Self::waitInfo, 0.1f);
  watchAnswers(this, {kExitAnswer}, &Self::listener, 1);
  Packet_C2S_LoadAllCropsApplyMemberId().send();
  sendSetting("");  // only asks
}

void CCCropApplyListDialog::waitInfo(float) {
  if (take(this, {kIds})) {
    pager_.setCount(applicantIds().size());
    pager_.page = grid_->pageOfChosen(pager_.page);
    pages_.setEnabled(pager_.pages() > 1);
    loadPage();
  }
  if (take(this, {kNewApplication, kAccepted, kRefused}, {.any = true})) Packet_C2S_LoadAllCropsApplyMemberId().send();
}

void CCCropApplyListDialog::loadPage() {
  pager_.setCount(applicantIds().size());
  pages_.text->setText(pager_.text());
  const auto ids = applicantIds().begin();
  Packet_C2S_LoadCropsApplyMemberInfoPerPage request;
  request.applicantIds.assign(ids + pager_.first(), ids + pager_.end());
  request.send();
}

void CCCropApplyListDialog::menuPageCallBack(Object* sender) {
  if (!pager_.turn(PageButtons::stepOf(sender))) return;
  grid_->beginPage();
  loadPage();
}

void CCCropApplyListDialog::sendSetting(const std::string& setting) {
  if (player::hasGuild())
    ask(this, Packet_C2S_CropsAutoJionSetting::of(setting), &CCCropApplyListDialog::waitAutoJionSetting);
}

void CCCropApplyListDialog::waitAutoJionSetting(float) {
  if (!take<Packet_S2C_CropsAutoJionSetting>(this)) return;
  const std::string& setting = GuildStore::g_cropsAutoJionSetting.setting;
  const std::vector<std::string> limits = TextTools::mySplit(setting, ',');
  acceptsUnasked_ = limits.size() >= 2 && limits.front() != "-1";
  automatic_->setVisible(limits.size() >= 2 || setting.empty());
  if (Label* caption = captionOf(automatic_))
    caption->setText(gameText(acceptsUnasked_ ? "lk.cropapply.closeauto" : "lk.cropapply.autoreceive"));
}

void CCCropApplyListDialog::menuAutoReceiveCallback(Object*) {
  acceptsUnasked_ ? sendSetting(kSwitchedOff) : openPopUp(make<CropAutoReceiveDialog>(this), kSettingsZ);
}

void CCCropApplyListDialog::listener(float) {
  if (takeExit()) unschedule(&CCCropApplyListDialog::listener);
}

static const Door kDoor = door<CCCropApplyListDialog>("CCCropApplyListDialog");

}  // namespace guild
