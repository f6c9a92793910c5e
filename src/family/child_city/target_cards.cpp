/*
 * Draws targets as a scrolling column of cards, and uses that column for the city's standing
 * achievements. Whoever fills it passes complete texts; an empty missing text is what turns a card
 * into a reached one. The achievement layer builds its cards anew on each refresh from the child's
 * stored data.
 */
#include "family/child_city/target_cards.h"

#include "family/child_city/city_scene.h"
#include "ui/kit/kept.h"

namespace family {
namespace {

using City = RedChildCityScene;

// The achievements that a child can earn in its city.
class RCTargetLayer : public Layer, public ChildCityView {
 public:
  RCTargetLayer() {
    fitToScreen(this);
    Sprite* panel = picture(this, "UI/a/a903.png", {710, 290});
    label(panel, "wifeandson.city.target1", {panel->width() / 2, panel->height() - 22}, 16, kSchoolInk);
    cards_ = add(make<TargetCards>(Size{180, 200}, 12, 12), {620, 172}, 1);
    RefreshData();
  }

  void RefreshData() override {
    std::vector<TargetCards::Card> cards;
    for (XmlRecord target : RedChildData::standingTargets()) {
      // Either record is enough: the stored achievement or the finished incident.
      const bool reached = RedChildData::getRedChildAchivementExist(City::child_pos, target.ident()) ||
                           RedChildData::isFinished(City::child_pos, target.ident());
      std::string description = City::description(target);
      // The description contains the word "value" as a placeholder, which is replaced by the full
      // mark of the city's grade.
      TextTools::replaceStr(description, "value", City::grade().fullMark());
      // Inserting at the front reverses the order, so the last standing target is at the top.
      cards.insert(cards.begin(),
                   {target.text("name"), description, reached ? "" : gameText("wifeandson.city.achiment1")});
    }
    cards_->show(cards);
  }

 private:
  TargetCards* cards_;
};

const Door kDoor = door<RCTargetLayer>("RCTargetLayer");

}  // namespace

TargetCards::TargetCards(Size view, float nameSize, float textSize)
    : CCScrollViewFix(view), nameSize_(nameSize), textSize_(textSize) {
  setDirection(kVertical);
}

void TargetCards::show(const std::vector<Card>& cards) {
  const KeptPlace place(this);
  container()->removeAllChildren();
  Node* column = container()->add(make<Node>(), {});
  float length = 0;
  for (const Card& card : cards) {
    // Cards are laid downwards from y 0 into negative values, since the total height isn't known
    // until the last text has been measured.
    Sprite* plate = picture(column, "UI/a/a904.png", {0, -length}, kTopLeft);
    const Label* name = label(plate, card.name, {5, 9}, nameSize_, {255, 241, 83}, kLeft);
    const bool reached = card.missing.empty();
    label(plate, reached ? Text("wifeandson.city.achiment2") : card.missing,
          {name->boundingBox().right() + nameSize_, 9}, nameSize_, reached ? Colour{31, 237, 74} : kRed, kLeft);
    length +=
        25 + textBlock(plate, card.description, {90, -5}, textSize_, kWhite, {170, 0, Align::Left}, kTop)->height();
  }
  // The content is at least as high as the view, and the column is hung from its top. Two cards of
  // 55 and 75 in a view of 200 give a length of 130, so the content is 200 high and the second
  // card starts at y 145.
  setContentSize({viewSize().width, std::max(length, viewSize().height)});
  column->setY(contentSize().height);
}

}  // namespace family
