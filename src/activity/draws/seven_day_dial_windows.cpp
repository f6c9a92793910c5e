#include "activity/draws/dial_board.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace activity {

using G = GlobelValue;

// A seven-day dial: the player chooses the prize of each slot, and earns points with every draw.
class SevenDayDial : public ModalLayer {
 public:
  void resCheckRes(bool ok, int code);

 protected:
  struct Twin {
    DrawActivity activity;
    const char *title, *rulesTitle, *buyCaption, *boxIcon;
    float titleDrop;
    float trackShift;  // to the left
    Vec lowestButton, shopAt;
  };

  explicit SevenDayDial(const Twin& twin) : twin_(twin) {}
  void fetch(std::vector<std::string> pictures, std::span<const char* const> moreSheets = {});
  virtual const char* backgroundPicture() const = 0;
  virtual void addDrawArea() = 0;
  virtual Vec pointsPlace(Size shopButton) const = 0;
  virtual TalkList* makeTalkList() const { return make<TalkList>(Vec{490, 145}, 7); }

  DialBoard* board = nullptr;

 private:
  void addButtons();
  void addShopButton();
  void showSevenSpinChangeExplain();

  Twin twin_;
  std::vector<std::string> sheetNames_{"Image/Activity/spinwin/spinWinSeven", "Image/Anim/QT108"};
  Sheets sheets_;
};

void SevenDayDial::fetch(std::vector<std::string> pictures, std::span<const char* const> moreSheets) {
  sheetNames_.insert(sheetNames_.end(), moreSheets.begin(), moreSheets.end());
  pictures.insert(pictures.end(), {"UI/a/a471.png", "UI/a/a500.png"});
  for (const std::string& sheet : sheetNames_) pictures.push_back(sheet + "*");
  withFiles(this, {pictures}, &SevenDayDial::resCheckRes);
}

void SevenDayDial::resCheckRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  for (const std::string& sheet : sheetNames_) sheets_.load(sheet + ".plist");
  addFrame({.back = backgroundPicture(), .menuZ = 10});
  const auto [width, height] = background->contentSize();
  closeButton->setPosition(kScreenCentre + Vec{width / 2 - 50, height / 2 - 40});
  board = add(make<DialBoard>(twin_.activity, DialBoard::Ways{.rulesTitle = twin_.rulesTitle}), {});

  label(background, twin_.title, {width / 2, height - twin_.titleDrop}, 20, kPaleYellow);
  Label* time = label(background, {}, {width / 2 - 180, height - 50}, 16, kGold, kLeft);
  board->onContent = {this, [this, time] { board->showTimeIn(time); }};
  addDrawArea();
  picture(this, twin_.boxIcon, {670, 390}, kCentre, 4);
  board->countLabel = label(this, std::string(twin_.activity == kSevenWheel ? "X 0" : ""), {720, 390}, 16);
  board->addChestTrack(this, {.frameAt = {400 - twin_.trackShift, 80},
                              .barCorner = Vec{130 - twin_.trackShift, 74},
                              .firstChestX = 220 - twin_.trackShift,
                              .hintAt = {225, 25}});
  addButtons();
  if (G::g_sevenSpinWinExchangeState) addShopButton();
  TalkList* talk = makeTalkList();
  addChild(talk, 100);
  board->addToLog = {talk, &TalkList::addText};
  scheduleOnce("explain", 3, [this] { showSevenSpinChangeExplain(); });
  board->load();
}

void SevenDayDial::addButtons() {
  constexpr Vec kNext{0, 50};
  const Vec at = twin_.lowestButton;
  button(menu, {.looks = "c235", .text = twin_.buyCaption, .at = {570, 390}, .colour = {255, 255, 0}},
         {board, &DialBoard::buyBox});
  board->addAutoButton(menu, {.looks = "c47", .at = at, .size = 20});
  button(menu, {.looks = "c47", .text = "lucydial.randchangereward", .at = at + kNext, .size = 20},
         {board, &DialBoard::randRewardItem});
  button(menu, {.looks = "c48", .text = "lucydial.shuoming", .at = at + kNext + kNext, .size = 20},
         {board, &DialBoard::trasShow});
}

void SevenDayDial::addShopButton() {
  Node* shop = button(menu, {.looks = "c48", .text = "lucydial.exchange.integral", .at = twin_.shopAt, .size = 20},
                      {board, &DialBoard::integralCallback});
  Sprite* plate = picture(shop, "d914.png", pointsPlace(shop->contentSize()));
  board->pointsLabel = label(plate, {}, {60, plate->height() / 2}, 18, kWhite, kLeft);
}

void SevenDayDial::showSevenSpinChangeExplain() {
  if (std::exchange(G::g_sevenSpinWinHaveShowExplain, true)) return;
  Sprite* bubble = picture(this, "UI/a/a500.png", {408, 230}, kBottomLeft, 10);
  textBlock(bubble, "lucydial.seven.text4", {5, 95}, 20, kGold, {170}, kTopLeft);
  bubble->runAction(act::sequence({act::delay(2), act::remove()}));
}

// The one that draws on a wheel.
class SevenSpinWinDialog : public SevenDayDial {
 public:
  SevenSpinWinDialog()
      : SevenDayDial({kSevenWheel, "lucydial.seven.text1", "lucydial.seven.text3", "lucydial.buybox", "c76_1.png", 20,
                      0, Vec{95, 155}, Vec{710, 165}}) {
    fetch({"UI/a/a594.png", "UI/a/a594_{1..3}.png", "UI/a/a595.png", "UI/a/a595_1.png", "UI/a/a596.png"});
  }

 private:
  static constexpr Vec itemPosition[kDrawSlots] = {{140, 230}, {198, 215}, {226, 170}, {229, 108}, {197, 63},
                                                   {140, 43},  {85, 65},   {53, 110},  {50, 170},  {85, 215}};

  const char* backgroundPicture() const override {
    return G::g_sevenSpinWinExchangeState ? "UI/a/a594_2.png" : "UI/a/a594_3.png";
  }
  Vec pointsPlace(Size shopButton) const override { return {-110, shopButton.height / 2}; }
  TalkList* makeTalkList() const override {
    return G::g_sevenSpinWinExchangeState ? make<TalkList>(Vec{490, 225}, 4) : SevenDayDial::makeTalkList();
  }

  void addDrawArea() override {
    constexpr Vec kWheelAt{350, 270};
    picture(this, "UI/a/a595_1.png", kWheelAt, kCentre, 2);
    Sprite* wheel = picture(this, "UI/a/a595.png", kWheelAt, kCentre, 3);
    const Vec centre = wheel->contentSize().centre();
    picture(wheel, "UI/a/a596.png", centre, kCentre, 4);
    board->pointer = DialPointer::addTo(wheel, {"d913.png", "c301_%02d_%d.png", 1, Vec{140, 140}});
    board->pointer->setRotation(G::spinWinRotate % 360);
    button(addMenuTo(board->pointer, 1), {.looks = "c300"}, {board, &DialBoard::dialBegin});
    picture(wheel, "d912.png", centre, kCentre, 10);
    board->addSlotIcons({this, [corner = kWheelAt - centre](int slot) { return corner + itemPosition[slot]; }, 40, 4});
  }
};

// The one that opens a treasure box, which also holds fixed awards.
class NewSevenSpinWinDialog : public SevenDayDial {
 public:
  NewSevenSpinWinDialog()
      : SevenDayDial({kSevenStarChest, "lucydial.newseven.text1", "lucydial.newseven.text1", "lucydial.newseven.text3",
                      "c319_1.png", 25, 85, Vec{435, 295}, Vec{680, 95}}) {
    fetch({"UI/a/a700.png", "UI/a/a700_1.png"}, DialTreasureBox::kSheets);
  }

 private:
  const char* backgroundPicture() const override { return "UI/a/a700_1.png"; }
  Vec pointsPlace(Size shopButton) const override { return {shopButton.width / 2 - 25, -20}; }

  void addDrawArea() override {
    const Vec at = background->contentSize().centre() + Vec{-130, 115};
    board->treasureBox = background->add(make<DialTreasureBox>(), at, 4);
    board->treasureBox->setScale(0.6f);
    addMenuTo(background, 4)->add(board->makeBoxButton(), at);
    board->addSlotIcons({this, [](int slot) { return Vec{90 + 80 * (slot % 5), 230 - 60 * (slot / 5)}; }, 55, 2});
  }
};

static const Door kSevenDayDoors[] = {door<SevenSpinWinDialog>("SevenSpinWinDialog"),
                                      door<NewSevenSpinWinDialog>("NewSevenSpinWinDialog")};

}  // namespace activity
