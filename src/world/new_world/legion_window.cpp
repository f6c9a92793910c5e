#include "engine/notifications.h"
#include "state/new_world_data.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "world/new_world/new_world.h"

namespace world {
namespace {

struct Tab {
  const char *normal, *chosen, *caption;
};
constexpr Tab kTabs[] = {
    {"c424_1.png", "c424_2.png", "newWorld.legion.allLegion"}, {"c425_1.png", "c425_2.png", "newWorld.legion.info"},
    {"c457_1.png", "c457_2.png", "newWorld.legion.members"},   {"c426_1.png", "c426_2.png", "newWorld.legion.tech"},
    {"c427_1.png", "c427_2.png", "newWorld.legion.apply"},     {"c458_1.png", "c458_2.png", "newWorld.legion.donate"},
    {"c459_1.png", "c459_2.png", "newWorld.legion.attack"},    {"c460_1.png", "c460_2.png", "newWorld.legion.shop"},
};

constexpr int kRowsPerPage = 10, kPreviousTag = 4, kNextTag = 5;
constexpr float kColumns[] = {50, 110, 190, 280, 350, 450, 550};
constexpr Colour kPodiumColours[] = {{255, 153, 0}, {185, 0, 255}, {255, 0, 0}};
// The meaning of a ranking record's fields is not agreed with the server yet, so every row reads the same.
constexpr const char* kRowTexts[] = {"XXXXXXXXXX", "51/51", "5", "XXXXXXXXXX", "80%"};

constexpr Piece kListFooter[] = {
    label("newWorld.legion.list.myRank", {550, 17}, 12, kYellow, kLeft),
    button("c208", "newWorld.legion.list.join", {400, 17}).font(16).tagged(0),
    button("c208", "newWorld.legion.list.create", {510, 17}).font(16).tagged(1),
};

// A page of the legion window. It leaves the touches beside it to the tabs.
template <class T>
class NewWorldLegionDialogBase : public PBDialogBaseEX<T> {
 public:
  NewWorldLegionDialogBase() { this->setScale(1); }  // the window round it is scaled to the screen

  bool onTouchBegan(const Touch& touch) override {
    return this->visible() && this->m_pBackground && this->m_pBackground->containsWorldPoint(touch.location);
  }
};

// The page that lists all legions.
class NewWorldLegionListDialog : public NewWorldLegionDialogBase<NewWorldLegionListDialog> {
 public:
  void addDownloadFiles() override {
    withFiles(this, {{"UI/a/a1042_1.png", "UI/a/a1171.png"}}, &PBDialogBase::resCheck);
  }
  void initUI() override;
  void refreshLegions() { rows_->reload(kRowsPerPage); }

 private:
  void addPageButton(const char* arrow, int step, int tag);
  Node* makeRow(int place) const;

  ScreenName name_{"NewWorldLegionListDialog", this};
  ListView* rows_ = nullptr;
  int page_ = 0;
};

// The legions of the new world, behind a column of tabs.
class NewWorldLegionLayer : public PBDialogBaseEX<NewWorldLegionLayer> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a1050.png"}}, &PBDialogBase::resCheck); }
  void initUI() override;

 private:
  void showTab(int index);

  Weak<NewWorldLegionListDialog> listPage_;
};

const Door kDoor = door<NewWorldLegionLayer>("NewWorldLegionLayer");

void NewWorldLegionListDialog::initUI() {
  addBackGround("UI/a/a1042_1.png", false, true);
  for (size_t i = 0; i < std::size(kColumns); ++i) {
    label(m_pBackground, gameText(strf("newWorld.legion.list.tag%d", int(i))), {kColumns[i], m_bgSize.height - 13}, 16,
          {235, 231, 202});
  }
  rows_ = list(m_pBackground,
               {.pos = {0, 114},
                .view = {600, 300},
                .grid = {.dy = 30, .y0 = 15},
                .cell = [this](int row) { return makeRow(page_ * kRowsPerPage + row); }},
               1);
  addPageButton("d724.png", -1, kPreviousTag);
  addPageButton("d725.png", 1, kNextTag);
  label(m_pBackground, "1/1", {m_bgSize.width / 2, 60}, 16, kCream);
  addPieces(m_pBackground, kListFooter, {.menu = m_pMenu});

  notifications::observe(NewWorldData::kLegionsEvent, {this, &NewWorldLegionListDialog::refreshLegions});
  NewWorldMsgSend::getInstance()->getNewWorldLegionsRank(0);
}

void NewWorldLegionListDialog::addPageButton(const char* arrow, int step, int tag) {
  auto turn = [this, step] {
    if (page_ + step < 0) return;
    page_ += step;
    rows_->restart(kRowsPerPage);
  };
  MenuItem* item =
      button(m_pMenu, {.looks = "c209", .at = {m_bgSize.width / 2 + 100 * step, 60}, .tag = tag}, {this, turn});
  picture(item, arrow, item->contentSize().centre());
}

Node* NewWorldLegionListDialog::makeRow(int place) const {
  auto* row = make<Node>();
  const bool onPodium = place < int(std::size(kPodiumColours));
  if (onPodium) {
    picture(row, strf("d1030_%d.png", place + 1), {kColumns[0], 0});
  } else {
    label(row, std::to_string(place + 1), {kColumns[0], 0}, 16);
  }
  picture(row, "d696.png", {kColumns[1], 0});
  label(row, "country.text1", {kColumns[1], 0}, 20, {254, 255, 198});
  for (size_t i = 0; i < std::size(kRowTexts); ++i) {
    label(row, std::string(kRowTexts[i]), {kColumns[i + 2], 0}, 16, onPodium ? kPodiumColours[place] : kWhite);
  }
  return row;
}

void NewWorldLegionLayer::initUI() {
  addBlackBg();
  addBackGround("UI/a/a1050.png", true, true);
  addTitle(gameText("newWorld.legion"), 16);
  auto tab = [](int index) -> Node* {
    const Tab& look = kTabs[index];
    MenuItem* item = button(nullptr, {.looks = {look.normal, look.chosen, look.chosen}, .tag = index}, {});
    label(item, look.caption, {90, item->height() / 2}, 16);
    return item;
  };
  list(m_pBackground, {.pos = {10, 10},
                       .view = {140, 420},
                       .grid = {.dy = 50, .x0 = 70, .y0 = 25},
                       .count = int(std::size(kTabs)),
                       .mark = nullptr,
                       .disableChosen = true,
                       .cell = tab,
                       .picked = [this](int index) { showTab(index); }});
}

// Only the first tab has a page.
void NewWorldLegionLayer::showTab(int index) {
  if (index == 0 && !listPage_) {
    listPage_ = make<NewWorldLegionListDialog>();
    listPage_->addDownloadFiles();
    m_pBackground->add(listPage_.get(), {70, -15});
  }
  setVisible(listPage_, index == 0);
}

}  // namespace
}  // namespace world
