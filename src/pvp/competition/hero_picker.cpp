#include "pvp/competition/hero_story.h"
#include "ui/kit/list.h"

namespace pvp {
namespace {

constexpr int kFirstRowGroup = 2, kRows = 3;
constexpr float kRowHeight = 123, kSlotPitch = 90;

// The last sixteen by how far they came.
class CHeroShow : public ModalLayer {
 public:
  CHeroShow(Heroes heroes, BeatenHeroes beaten, Callback<const Hero&> chosen)
      : ModalLayer({.back = "UI/a/a1152.png", .close = nullptr}),
        heroes_(std::move(heroes)),
        beaten_(std::move(beaten)),
        chosen_(std::move(chosen)) {
    static constexpr Piece kFinalists[] = {
        picture("UI/a/a1150_1.png", {230, 405}),
        picture("d1265_1.png", {230, 405}),
        picture("UI/a/a1150_2.png", {430, 405}),
        picture("d1265_2.png", {430, 405}),
    };
    addDim(this, kDim)->setColour({0, 100, 30});
    addPieces(this, kFinalists);
    button(addMenuTo(background),
           {.looks = "c47", .text = "milleniumprison.ok", .at = {background->width() / 2, 31}, .size = 14},
           {this, &CHeroShow::menuCloseCallback});
    addSlot(menu, 0, 0, {325, 395}, "UI/a/a1146.png", "UI/a/a1146_1.png");
    addSlot(menu, 1, 0, {525, 395}, "UI/a/a1147.png", "UI/a/a1147_1.png");
    list(this, {.pos = {0, 65},
                .view = {800, 246},
                .grid = {.dy = kRowHeight, .y0 = kRowHeight / 2},
                .count = kRows,
                .cell = [this](int row) { return makeRow(row); }});
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (marked_) chosen_(*marked_);
    removeFromParent();
  }

 private:
  Node* makeRow(int row) {
    Node* node = make<Node>();
    picture(node, strf("UI/a/a1149_%d.png", row + 1), {400, 0});
    Sprite* badge = picture(node, "UI/a/a1151.png", {28, 0});
    label(badge, gameText(strf("dialog.heroStory.text%d", 8 + row)), middleOf(badge), 18);
    Menu* slots = listMenu(node);
    const int count = 2 << row;
    for (int i = 0; i < count; ++i) {
      addSlot(slots, kFirstRowGroup + row, i, {450 + kSlotPitch * (i - count / 2), 0},
              strf("UI/a/a1148_%d.png", row + 1), "UI/a/a1148_5.png");
    }
    return node;
  }

  void addSlot(Menu* slots, int group, size_t index, Vec at, const std::string& look, const char* beatenLook) {
    MenuItem* slot = button(slots, {.looks = look, .at = at}, {});
    const std::vector<Hero>& ofGroup = heroes_[group];
    if (index >= ofGroup.size()) return slot->setEnabled(false);
    const Hero& hero = ofGroup[index];
    const Vec headAt = middleOf(slot) + Vec{0, 8};
    slot->add(headOf(hero), headAt, 1);
    label(slot, hero.name, {slot->width() / 2, 10}, group < kFirstRowGroup ? 12 : 10);
    if (isBeaten(beaten_, hero.playerId, hero.server)) {
      picture(slot, beatenLook, middleOf(slot), kCentre, 2);
      picture(slot, "d1228.png", headAt, kCentre, 2);
    }
    slot->setCallback({this, [this, slot, headAt, &hero] {
                         if (marker_) marker_->removeFromParent();
                         marker_ = picture(slot, "d1264.png", headAt, kCentre, 3);
                         marked_ = &hero;
                       }});
  }

  Heroes heroes_;
  const BeatenHeroes beaten_;
  Callback<const Hero&> chosen_;
  const Hero* marked_ = nullptr;
  Weak<Node> marker_;
};

}  // namespace

ModalLayer* makeHeroShow(const Heroes& heroes, const BeatenHeroes& beaten, Callback<const Hero&> chosen) {
  return make<CHeroShow>(heroes, beaten, std::move(chosen));
}

}  // namespace pvp
