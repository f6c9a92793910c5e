#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "world/new_world/new_world.h"

namespace world {
namespace {

// Places count from the middle of the window's lower edge. The new world takes no orders yet, so the buttons are idle.
struct IconButton {
  const char *looks, *icon;
  float x;
  bool shown = true;
};
constexpr IconButton kIconButtons[] = {
    {"c511", "d1360.png", -80}, {"c512", "d1361.png", -80, false}, {"c513", "d1362.png", 80}};

constexpr Piece kTextButtons[] = {
    button("c47", "newWorld.city.enter", {-165, -25}).font(16).tagged(4),
    button("c47", "newWorld.city.movein", {-55, -25}).font(16).tagged(5),
    button("c47", "newWorld.city.spy", {55, -25}).font(16).tagged(6),
    button("c47", "newWorld.city.transport", {165, -25}).font(16).tagged(8),
};

// A city of the new world: its name and its owner's flag.
class NewWorldCityInfoDialog : public PBDialogBase {
 public:
  static NewWorldCityInfoDialog* create(int ident);
  explicit NewWorldCityInfoDialog(int ident) : ident_(ident) {}

  void addDownloadFiles() override { withFiles(this, {{"UI/a/a{1301..1304}.png"}}, &PBDialogBase::resCheck); }
  void initUI() override;

 private:
  void addDefenceBar(Node* body);
  void addButtons(Node* body);

  int ident_;
};

const Door kDoor = door(
    "NewWorldCityInfoDialog",
    [](const Open& open) -> Node* { return NewWorldCityInfoDialog::create(jsonInt(open.p, "city")); },
    R"({"city": 4})");

NewWorldCityInfoDialog* NewWorldCityInfoDialog::create(int ident) {
  auto* window = make<NewWorldCityInfoDialog>(ident);
  window->addDownloadFiles();
  return window;
}

void NewWorldCityInfoDialog::initUI() {
  addBlackBg();
  addBackGround("UI/a/a1301.png", true, true);
  Node* body = m_pBackground->add(make<Node>(), {m_bgSize.width / 2, 0});
  label(body, NewWorldTools::getCityInfo(ident_).text("name"), {0, m_bgSize.height - 20}, 18);
  picture(body, "UI/a/a1304.png", {0, 240});
  if (Sprite* flag = NewWorldTools::getCountryFlag1(NewWorldTools::ownerOf(ident_).value_or(0)))
    body->add(flag, {0, 240});
  picture(body, "UI/a/a1302.png", {0, 155});
  addDefenceBar(body);
  addButtons(body);
}

void NewWorldCityInfoDialog::addDefenceBar(Node* body) {
  Sprite* strip = picture(body, "UI/a/a1303.png", {0, 130});
  const Vec middle = strip->contentSize().centre();
  picture(strip, "d1358.png", {0, middle.y});
  picture(strip, "d1015.png", {strip->width(), middle.y});
  Sprite* bar = picture(strip, "b60_1.png", middle);
  picture(bar, "b60_2.png", {0, bar->height() / 2}, kLeft);
  label(strip, "30000/30000", middle, 12);
}

void NewWorldCityInfoDialog::addButtons(Node* body) {
  auto* menu = addMenuTo(body, 1);
  menu->add(make<LabelItem>(labelOf("newWorld.city.occupyVal", 16, {188, 255, 247})), {60, 155}, 1, 0);
  int tag = 0;
  for (const IconButton& each : kIconButtons) {
    MenuItem* item = button(menu, {.looks = each.looks, .at = {each.x, 70}, .tag = ++tag, .z = 1}, {});
    picture(item, each.icon, {item->width() / 2, 0});
    item->setVisible(each.shown);
  }
  addPieces(body, kTextButtons, {.menu = menu});
}

}  // namespace
}  // namespace world
