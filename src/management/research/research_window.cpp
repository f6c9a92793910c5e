#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/sounds.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

constexpr int kShip = 40, kOneKeyLevel = 100, kOneKeyVip = 4;
constexpr Vec kToastAt{400, 80};

// A technology as it stands now.
struct Technology {
  explicit Technology(int id) : id(id), row(CCDataTools::getGameTech(id)) {
    if (const TechnologyInfo* known = findOwned(GlobelValue::techMap, id)) level = known->level;
  }

  i64 limit() const { return row.child("LevelLimit").integer("increase") * (level + 1); }
  i64 cost() const { return id == kShip ? level * level * 60 : row.child("Cost").integer("increase") * (level + 1); }
  bool atLimit() const {
    return limit() > player::buildingLevel(id == kShip ? player::kMainBuilding : player::kResearch);
  }
  Sprite* icon() const {
    const std::string file = row.text("icon");
    return resources().spriteWithFile("Image/" + file.substr(0, file.find('.')) + ".png", "d756.png");
  }

  int id;
  XmlRecord row;
  i64 level = 0;
};

// The card of the chosen technology.
class TechPanel : public Node {
 public:
  TechPanel() {
    const Sprite* back = picture(this, "UI/a/a109.png", {}, {0, 0});
    const float middle = back->width() / 2;
    label(this, "eq.iteminfo", {middle, back->height() - 14}, 15,
          colourOf(CCDataTools::getGameStringColor("eq.iteminfo")));
    frame_ = picture(this, "UI/a/a113.png", {middle, 285});
    for (int i = 0; i < std::ssize(values_); ++i) {
      const float y = 220 - 28 * i;
      picture(this, "UI/a/a111.png", {middle, y});
      label(this, gameText("lk.tech.name" + std::to_string(i + 1)), {8, y}, 14, kCream, kLeft);
      values_[i] = label(this, {}, {48, y}, 14, kWhite, kLeft);
    }
    picture(this, "UI/a/a207.png", {middle, 62});
    description_ = textBlock(this, {}, {middle, 62}, 14, kCream, {150, 100, Align::Left});
  }

  void updateLocalInfos(const Technology& tech) {
    logDebug("TechPanel::updateLocalInfos 1");
    frame_->removeAllChildren();
    frame_->add(tech.icon(), {frame_->width() / 2, frame_->height() / 2});
    const std::string unit = gameText("lk.tech.text1");
    values_[0]->setText(tech.row.text("name"));
    values_[1]->setText(std::to_string(tech.level) + unit);
    values_[2]->setText(gameText(tech.id == kShip ? "lk.tech.text9" : "lk.tech.text2") + std::to_string(tech.limit()) +
                        unit);
    values_[3]->setText(std::to_string(tech.cost()) + gameText("lk.tech.text3"));
    description_->setText(tech.row.text("desc"));
    logDebug("TechPanel::updateLocalInfos 2");
  }

 private:
  Sprite* frame_;
  std::array<Label*, 4> values_;
  Label* description_;
};

// Research: raises one technology by a level, or all in turn as far as they go.
class CCTechDialog : public CCDialogBase1 {
 public:
  CCTechDialog() {
    constexpr Colour kCaption{255, 255, 156};
    levelUp_.preload();
    picture(this, "UI/a/a200.png", {13, 58}, {0, 0});
    panel_ = add(make<TechPanel>(), {632, 60});
    Menu* buttons = addMenuTo(this);
    button(buttons, {"c47", "lk.tech.sj", {400, 34}, 1, 18, kCaption}, {this, [this] {
                                                                          if (!runs()) upgrade();
                                                                        }});
    button(buttons, {"c47", "lk.tech.sjExt", {520, 34}, 3, 18, kCaption}, {this, [this] { offerOneKey(); }})
        ->setVisible(player::cityLevel() >= kOneKeyLevel || player::vip() >= kOneKeyVip);
    if (!GlobelValue::isloadTech) Packet_C2S_TechnologyLoad().send();
    if (!GlobelValue::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
    CCProgress::openProgress();
    pollUntil(
        this, [] { return GlobelValue::isloadTech && GlobelValue::isloadFormationInfo; }, [this] { loadTechs(); });
  }

 private:
  void loadTechs() {
    CCProgress::closeProgress();
    for (u32 id : GlobelValue::techIdList) {
      if (CCDataTools::getGameTech(id)) ids_.push_back(id);
    }
    const auto picked = [this](int i) {
      GlobelValue::techIndex = i;
      panel_->updateLocalInfos(Technology(ids_[i]));
    };
    grid_ = list(this, {.pos = {13, 64},
                        .view = {600, 339},
                        .grid = {5, 119, 113, 66, 55},
                        .count = int(ids_.size()),
                        .pickFirst = false,
                        .cell = [this](int i) { return make<SpriteItem>(Technology(ids_[i]).icon()); },
                        .picked = picked});
    if (!ids_.empty()) grid_->pick(grid_->cell(GlobelValue::techIndex) ? GlobelValue::techIndex : 0);
  }

  void upgrade() {
    if (ids_.empty()) return;
    const Technology tech(ids_[grid_->chosen()]);
    if (CCDataTools::getCostValueByCostType(cost_type::kMerit) < u64(tech.cost())) return refuse("lk.tech.error2");
    if (tech.atLimit()) {
      return oneKey_ ? autoUpgrade(grid_->chosen() + 1)
                     : refuse(tech.id == kShip ? "lk.tech.error6" : "lk.tech.error1");
    }
    if (player::left(Slot::Technology) > 0) return refuse("lk.tech.error4");
    const auto then = [this, tech] { researched(tech); };
    if (tech.id == kShip) {
      askThen(this, Packet_C2S_ShipUpgrade(), then, {.busy = &waiting_});
    } else {
      askThen(this, Packet_C2S_TechnologyIntersify::of(tech.id, tech.level), then, {.busy = &waiting_});
    }
  }

  void researched(const Technology& before) {
    const Technology after(before.id);
    // Asking again for a level that the server withholds would never end.
    if (after.level <= before.level) return initOneKeyParam();
    levelUp_.play();
    panel_->updateLocalInfos(Technology(ids_[grid_->chosen()]));
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg("lk.tech.text4", "lk.tech.text5",
                                                     "[" + after.row.text("name") + "]", "0x33cc00", "0xffff99",
                                                     kToastAt.x, kToastAt.y);
    if (oneKey_) autoUpgrade(std::find(ids_.begin(), ids_.end(), after.id) - ids_.begin());
  }

  // A run ends when an answer is lost.
  bool runs() {
    if (!waiting_) initOneKeyParam();
    return oneKey_;
  }

  void offerOneKey() {
    if (runs()) return;
    const auto start = [this](bool) {
      CCProgress::openProgress();
      oneKey_ = true;
      autoUpgrade(0);
    };
    question(this, {.text = "lk.tech.text7", .form = Question::Line, .z = 2048, .yes = start})
        ->OkNoticeExt(gameText("lk.tech.text8"));
  }

  void autoUpgrade(int position) {
    if (position >= std::ssize(ids_)) return refuse("lk.tech.error5");
    grid_->pick(position);
    upgrade();
  }

  void refuse(const char* key) {
    initOneKeyParam();
    toast(key, kToastRed, kToastAt);
  }

  void initOneKeyParam() {
    if (std::exchange(oneKey_, false)) CCProgress::closeProgress();
  }

  ScreenSound levelUp_{"Sound/11-Levelup2.mp3"};
  TechPanel* panel_;
  ListView* grid_ = nullptr;
  std::vector<int> ids_;
  bool oneKey_ = false, waiting_ = false;  // one key goes on by itself
};

const Door kDoor = door<CCTechDialog>("CCTechDialog");

}  // namespace
}  // namespace management
