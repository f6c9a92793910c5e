#include "daily/seven_days/seven_day_event.h"

#include "config/lookups/activity_lookups.h"
#include "protocol/daily_rewards.h"
#include "state/answers.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/widgets/stretched.h"

namespace daily {
namespace {

constexpr u32 kTakenRewardsTold = Protocol::Packet_S2C_DrawSevenTaskNumInfo::kId;
constexpr int kDays = 7, kCloseTag = 100, kDayTag = 520;  // plus the day
constexpr int kRewardsView = 0, kTasksView = 1;
constexpr Colour kTitleColour{254, 254, 154};

const Door kDoor = door<CDrawSevenRewardDialog>("CDrawSevenRewardDialog");

}  // namespace

int CDrawSevenRewardDialog::getSevenDayTaskRewardStateByIdent(int threshold) {
  return holds(GlobelValue::s_drawSevenTaskNumInfo.drawnIdents, u32(threshold));
}

Standing CDrawSevenRewardDialog::standingOf(XmlRecord task) {
  const int progress = getSevenDayTaskProgressValueByIdent(task.ident());
  if (progress == kRewardTaken) return Standing::Taken;
  return progress >= task.integer("taskData") ? Standing::Ready : Standing::InProgress;
}

i64 CDrawSevenRewardDialog::currentDay() { return GlobelValue::s_drawSevenTaskInfo.currentDay; }

void CDrawSevenRewardDialog::OnInit() {
  sheets_.load("Image/Horses/QT162.plist");
  initUI();
}

void CDrawSevenRewardDialog::initUI() {
  Sprite* back = addSprite(this, "UI/a/a941.png", kScreenCentre);
  const auto [width, height] = back->contentSize();
  label(back, "draw.seven.reward.text00", {width / 2, height - 20}, 20, kTitleColour);
  Sprite* plate = picture(back, "UI/a/a409.png", {90, height / 2 - 15});
  plate->setScale(1.07f);
  m_progressLabel = label(plate, {}, {plate->width() / 2, plate->height() - 14}, 14, kTitleColour);
  picture(back, "UI/a/a940.png", {435, height / 2 - 18});
  m_timeLabel = label(back, {}, {width - 150, 25}, 14, {98, 245, 1});

  m_menu = addMenuTo(back);
  button(m_menu, {"c52", {}, {width - 15, height - 15}, kCloseTag}, getHandler());
  for (int day = 1; day <= kDays; ++day) {
    const std::string name = gameText(strf("draw.seven.reward.text%02d", day));
    button(m_menu, {{"c220_1.png", "c220_2.png", "c220_2.png"}, name, {150 + 70 * day, 380}, kDayTag + day, 16},
           getHandler())
        ->setScale(0.8f);
  }
  if (m_selectedDay == 0) m_selectedDay = int(currentDay());
  showSelectedDay();

  setProgressValue();
  schedule(&CDrawSevenRewardDialog::updateCountDownTime, 1);
  AddCmdIdObserver(kTasksTold, kTakenRewardsTold);
  updateCountDownTime(0);
}

void CDrawSevenRewardDialog::showSelectedDay() {
  for (int day = 1; day <= kDays; ++day) {
    auto* tab = m_menu->child<MenuItem>(kDayTag + day);
    tab->setEnabled(day != m_selectedDay);
    if (Label* name = captionOf(tab))
      name->setColour(day > currentDay() ? Colour{255, 0, 0} : day == m_selectedDay ? kPaleYellow : kWhite);
  }
}

void CDrawSevenRewardDialog::OnInitScrollView(std::vector<InitViewStu>& views) {
  const bool sameDay = std::exchange(m_listedDay, m_selectedDay) == m_selectedDay;
  views.push_back({.bRestoreOffset = true,
                   .pos = {60, 30},
                   .size = {160, 370},
                   .pView = makeSevenDayRewards(this),
                   .nTag = kRewardsView});
  views.push_back({.bRestoreOffset = sameDay,
                   .pos = {230, 60},
                   .size = {510, 310},
                   .pView = makeSevenDayTasks(this),
                   .nTag = kTasksView});
}

void CDrawSevenRewardDialog::OnClick(int tag) {
  if (tag == kCloseTag) return closeMySelf();
  m_selectedDay = tag - kDayTag;
  showSelectedDay();
  refreshList();
}

bool CDrawSevenRewardDialog::OnCmdIdObserver(int id) {
  setProgressValue();
  Refresh();
  Answers::clear(id);
  return true;
}

void CDrawSevenRewardDialog::updateCountDownTime(float) {
  const i64 left = GlobelValue::s_drawSevenTaskInfo.endTime - now(Clock::Server);
  if (left <= 0) return closeMySelf();
  m_timeLabel->setText(gameText("draw.seven.reward.text08") + CCDataUitls::getTimeDayStr(left));
  m_progressLabel->setText(gameText("draw.seven.reward.text09") + strf("%d/%d", m_finishedCount, m_taskCount));
}

void CDrawSevenRewardDialog::setProgressValue() {
  m_taskCount = m_finishedCount = 0;
  for (int day = 1; day <= kDays; ++day) {
    for (XmlRecord task : ActivityLookups::getDrawSevenDayRewardByDay(day)) {
      ++m_taskCount;
      m_finishedCount += standingOf(task) != Standing::InProgress;
    }
  }
}

void CDrawSevenRewardDialog::showRwardTask(const std::vector<Reward>& rewards) {
  if (m_rewardPanel) m_rewardPanel->removeFromParent();
  const std::vector<RewardRow> rows = rewardRows(rewards, Show::Event, Shorten::Never);
  const Size picture = spriteOf("UI/a/a23.png")->contentSize(), size{150, 30.f * rows.size()};
  m_rewardPanel = add(stretched("UI/a/a23.png", {3, 3, picture.width - 6, picture.height - 6}, size), {270, 260}, 1001);
  for (int i = 0; const RewardRow& row : rows) {
    label(m_rewardPanel, row.text(), {75, size.height - 15 - 20 * i++}, 16, kTitleColour);
  }
  m_rewardPanel->runAction(act::sequence({act::delay(2), act::remove()}));
}

void CDrawSevenRewardDialog::refreshList() { RefreshView(kTasksView); }

void CDrawSevenRewardDialog::closeMySelf() {
  unschedule(&CDrawSevenRewardDialog::updateCountDownTime);
  Close();
}

}  // namespace daily
