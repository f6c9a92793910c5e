#include "management/announcements/markup.h"
#include "protocol/activity_kinds.h"
#include "protocol/activity_schedule.h"
#include "state/globel_value.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/builders.h"
#include "ui/widgets/stretched.h"

namespace management {
namespace {

constexpr int kTextWidth = 450;

// The game's announcements: their titles, and the text of the chosen one.
class NewGameAccouncementDialog : public PBDialogBase {
 public:
  void onEntranceFinished() override {
    PBDialogBase::onEntranceFinished();
    if (!m_pBackground) withFiles(this, {{"UI/a/a1346.png", "UI/a/a1347.png"}}, &NewGameAccouncementDialog::resCheck);
  }

  void initUI() override {
    addBackGround("UI/a/a1347.png", true, true);
    if (!m_pBackground) return removeFromParent();
    addTitle(gameText("game.announcement1"), 18);
    text_ = m_pBackground->add(PBScrollView::create({kTextWidth, 300}), {270, 40});
    text_->setDirection(ScrollView::kVertical);
    pollUntil(
        this, [] { return GlobelValue::s_announcementInfo.activityType == Protocol::ActivityKind::kAnnouncement; },
        [this] { showAnnouncement(); });
  }

 private:
  void showAnnouncement() {
    all_ = readAnnouncements(GlobelValue::s_announcementInfo.content);
    const auto cell = [this](int i) {
      MenuItem* title =
          button(nullptr, {.looks = {"c531_1.png", "c531_2.png", "c531_2.png"}, .text = all_[i].title, .size = 16}, {});
      if (Label* caption = captionOf(title)) keepWithin(caption, title->width() - 10);
      return title;
    };
    const Size size = spriteOf("c531_1.png")->contentSize();
    list(m_pBackground, {.pos = {60, 40},
                         .view = {190, 310},
                         .grid = {.dy = size.height + 5, .x0 = size.width / 2, .y0 = size.height / 2},
                         .count = int(all_.size()),
                         .mark = nullptr,
                         .disableChosen = true,
                         .cell = cell,
                         .picked = [this](int i) { showContent(i); }});
  }

  void showContent(int index) {
    text_->CleanContents();
    logDebug("%s", all_[index].markup.c_str());
    for (const auto& paragraph : all_[index].paragraphs) {
      if (Node* rows = UiBuilders::createLabels(paragraph.texts, paragraph.colours, 0, kTextWidth)) {
        text_->addBottomContent(rows);
      }
    }
    text_->scrollToStart();
  }

  std::vector<Announcement> all_;
  PBScrollView* text_ = nullptr;
};

const Door kDoor = door<NewGameAccouncementDialog>("NewGameAccouncementDialog");

}  // namespace
}  // namespace management
