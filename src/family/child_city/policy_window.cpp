/*
 * Lets the player raise the city's policies, buy guidance for them and see what the season's
 * targets still lack. Taps pass through a check and, unless the player has switched it off, a
 * question before a request goes to the server. The window does not change any value itself:
 * RefreshData redraws it from the shared city values. Rows are thrown away and rebuilt on each
 * refresh, while the buttons lie in a menu of their own that is built once and follows the values
 * through conditions.
 */
#include "family/child_city/city_scene.h"
#include "family/child_city/target_cards.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

using City = RedChildCityScene;

constexpr int kPolicyTag = 1215, kMarkerTag = 1559, kBoxZ = 255;
constexpr Size kRow{549, 109};
constexpr Colour kReached{98, 245, 1}, kAhead{163, 163, 163};

// Guidance is kept in the same table of values as the policies, shifted by kGuidanceBase; a value
// of 1 or more counts as guided.
int guidanceKey(int policy) { return RedChildData::kGuidanceBase + policy; }
bool isGuided(int policy) { return City::value(guidanceKey(policy)) >= 1; }
// Policy 1 is at the top: it starts at y 550 and policy 6 at y 0, which fills the content height
// of 660. Rows are 109 high, so a gap of 1 stays between them.
Vec rowAt(int policy) { return {0, 660 - 110 * policy}; }

// The six policies, and the targets of the season.
class RCPolicyLayer : public ModalLayer, public ChildCityView {
 public:
  RCPolicyLayer() {
    setTag(kPolicyTag);
    withFiles(this,
              {{"UI/a/a107.png", "UI/a/a505_2.png", "UI/a/a641.png", "UI/a/a952.png", "UI/a/a956.png", "UI/a/a965.png",
                "UI/a/a972.png", "UI/a/a984_1.png", "UI/a/a985.png"}},
              &RCPolicyLayer::resCheck);
  }

  void RefreshData() override {
    // A refresh can come before the images have arrived; until then rows_ is null and there is
    // nothing to draw on.
    if (!rows_) return;
    rows_->removeAllChildren();
    for (int policy = 1; policy <= RedChildData::kPolicies; ++policy) createSingleAction(policy);
    RefreshTargets();
    points_->RefreshData();
  }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a107.png", .close = "c272", .closeInset = 20});
    Sprite* title = picture(this, "UI/a/a965.png", {400, 470}, kTop);
    label(title, "wifeandson.city.policy.title", title->contentSize().centre(), 22, kPaleYellow);
    Sprite* board = picture(this, "UI/a/a985.png", {400, 5}, kBottom);
    const Vec policiesHead{278, board->height() - 20}, targetsHead = board->contentSize().corner() - Vec{112, 20};
    picture(board, "UI/a/a641.png", policiesHead)->stretchTo({555, 31});
    label(board, "wifeandson.city.policy.title2", policiesHead, 22, kPaleYellow);
    picture(board, "UI/a/a972.png", targetsHead)->stretchTo({244, 40});
    label(board, "wifeandson.city.policy.title3", targetsHead, 20, kPaleYellow);

    Node* content = ScrollViewControl::scrollLayerCreate(this, {555, 370}, {555, 660}, {20, 10}, ScrollView::kVertical);
    rows_ = content->add(make<Node>(), {});
    addRowButtons(content);
    targets_ = add(make<TargetCards>(Size{200, 245}, 16, 14), {578, 130}, 12);
    noTargets_ = picture(this, "d1151_1.png", {660, 220}, kCentre, 511);
    Sprite* corner = picture(this, "UI/a/a984_1.png", {790, 10}, kBottomRight);
    points_ = corner->add(make<ActionPointBar>(Size{198, 35}), {corner->width() / 2, corner->height() - 30});
    schoolButton(menu, "c235", "wifeandson.city.text5", {680, 45}, {this, &RCPolicyLayer::ItemNextSeasonCallBack})
        ->showWhile({this, [] { return !City::inLastSeason(); }});
    // The first refresh uses the rows, buttons, target cards and point bar, so all of them must
    // exist by now.
    RefreshData();
  }

  void addRowButtons(Node* content) {
    // The menu is a sibling of rows_ with a higher z order, so clearing the rows leaves the
    // buttons alone and new rows are drawn beneath them.
    buttons_ = content->add(make<InScrollView<MyMenuNotPass>>(), {}, 255);
    for (int policy = 1; policy <= RedChildData::kPolicies; ++policy) {
      const Vec middle = rowAt(policy) + Vec{0, kRow.height / 2};
      MenuItem* act = button(
          buttons_,
          {{"c47_1.png", "c47_2.png", "c47_3.png"}, City::policyText("act", policy), middle + Vec{370, 0}, policy, 20},
          {this, [this, policy] { carryOut(policy); }});
      act->enableWhile({this, [policy] { return City::value(policy) < City::grade().fullMark(); }});
      // RefreshTargets finds this marker by tag, first the button by its policy number and then
      // the marker in it. The guidance button has a different tag, guidanceKey(policy), so the two
      // cannot be mixed up.
      picture(act, "d466.png", act->contentSize().corner() - Vec{20, 20}, kCentre, 11)->setTag(kMarkerTag);
      button(buttons_, {"c48", "wifeandson.city.policy.act10", middle + Vec{480, 0}, guidanceKey(policy), 20},
             {this, [this, policy] { guide(policy); }})
          ->showWhile({this, [policy] { return !isGuided(policy); }});
    }
  }

  void createSingleAction(int policy) {
    const ChildCityGrade& grade = City::grade();
    const int value = City::value(policy);
    const float y = kRow.height / 2;
    Node* row = rows_->add(make<Node>(), rowAt(policy));
    picture(row, "UI/a/a160.png", kRow.centre())->stretchTo(kRow);
    const float left = picture(row, "UI/a/a505_2.png", {10, y}, kLeft)->boundingBox().centre().x;
    addCardLines(row,
                 {{City::policyText("text", policy), {left, y}, kSchoolInk},
                  {City::policyText("add", policy), {left, y + 30}, kReached}},
                 18);

    Sprite* groove = picture(row, "b11.png", {220, y});
    Sprite* fill = picture(groove, "b12.png", {5, groove->height() / 2}, kLeft);
    // The value is clamped, so the bar never leaves its groove: with a full mark of 100, a value
    // of 30 shows 30 percent of the picture and 120 shows all of it. The label below still gives
    // the unclamped number.
    fill->showLeftPart({fill->width() * std::clamp(value, 0, grade.fullMark()) / grade.fullMark(), fill->height()});
    label(groove, strf("%d/%d", value, grade.fullMark()), groove->contentSize().centre(), 16, kSchoolInk, kCentre, 11);
    // The index i pairs each threshold with the bonus at the same place and moves its label 50 to
    // the right, giving x 140, 190, 240 and so on.
    for (int i = 0; int threshold : grade.thresholds) {
      label(row, "+" + TextTools::floatTostr(grade.bonusesOf(policy)[i]), {140 + 50 * i, y + 30}, 18,
            value >= threshold ? kReached : kAhead);
      // A threshold at the full mark would fall on the end of the bar and gets no line. The others
      // are placed within the groove less 5 at either end, which matches the inset of the fill.
      if (threshold < grade.fullMark())
        picture(groove, "d1151.png", {(groove->width() - 10) * threshold / grade.fullMark() + 5, groove->height() / 2},
                kCentre, 2);
      ++i;
    }

    if (isGuided(policy)) picture(row, "d1145.png", {480, y});
  }

  // Collects the unmet conditions of each target as text and their keys as a set. The text stays
  // empty if nothing is missing, which TargetCards shows as reached; the set decides which policy
  // buttons carry a marker.
  void RefreshTargets() {
    const std::vector<int> ids = City::targetsOf(City::season());
    std::vector<TargetCards::Card> cards;
    std::set<int> needed;
    for (int id : ids) {
      const XmlRecord target = RedChildData::getIncidentDataById(id);
      if (!target) continue;
      std::string missing;
      for (XmlRecord condition : target.children("Incident").where("compare", 1)) {
        const int key = condition.integer("valueType"), least = condition.integer("value");
        if (City::value(key) >= least) continue;
        // With a value of 12 and a need of 20 this adds "(12/20)"; several unmet conditions simply
        // follow one another.
        missing += strf("(%d/%d)", City::value(key), least);
        needed.insert(key);
      }
      cards.push_back({target.text("name"), City::description(target), missing});
    }
    targets_->show(cards);
    noTargets_->setVisible(ids.empty());
    for (int policy = 1; policy <= RedChildData::kPolicies; ++policy)
      buttons_->childByTag(policy)->childByTag(kMarkerTag)->setVisible(needed.contains(policy));
  }

  void ItemNextSeasonCallBack() {
    // The city layer is looked up by its tag on the running scene, and the tap does nothing if it
    // isn't there.
    if (auto* city = RedChildCityLayer::onScene()) city->changeSeason();
  }

  // Runs the action at once if the question is switched off, otherwise after a yes. The flag is
  // held by reference until the box is answered, so it must outlive this call; the callers pass
  // static settings. Ticking the box sets the flag to false before the action runs.
  void confirm(bool& askFirst, Saying text, std::function<void()> then) {
    if (!askFirst) return then();
    question(this, {.text = std::move(text), .z = kBoxZ, .tick = true, .yes = [&askFirst, then](bool ticked) {
                      askFirst = !ticked;
                      then();
                    }});
  }

  void carryOut(int policy) {
    // Guidance raises the limit by its own value: with a policyLimit of 20 and guidance of 10, the
    // policy can be carried out until it stands at 30. The sum is made in 64 bits so that it can't
    // overflow.
    if (City::value(policy) >= i64{City::value(guidanceKey(policy))} + City::grade().policyLimit)
      return toast("wifeandson.city.policy.tip5");
    // Besides answering, this stores the result in isUseGold. It is asked again for the text and
    // after the yes, because the action points may have changed meanwhile: with 2 left the policy
    // needs no gold, with 1 left it costs kPolicyPrice.
    const auto costsGold = [] { return City::isUseGold = City::policiesCostGold(); };
    const auto offer = [costsGold, policy] {
      return gameText(costsGold() ? "wifeandson.city.policy.tip3" : "wifeandson.city.policy.tip1",
                      City::policyText("act", policy), City::grade().policyGain, City::policyText("text", policy));
    };
    confirm(costsGold() ? City::isShowPolicyCostGold : City::isShowPolicyCost, offer, [policy, costsGold] {
      if (costsGold() && !CCDataTools::CheckGoldIsEnough(City::kPolicyPrice)) return;
      Protocol::Packet_C2S_RedChildCityPolicy::of(City::child_pos, policy).send();
    });
  }

  void guide(int policy) {
    const auto price = [] { return RedChildData::getRedChildTeachPrice(City::child_pos); };
    const auto offer = [price, policy] {
      const int gain = City::grade().guidanceGain;
      return gameText("wifeandson.city.policy.tip2", price(), City::policyText("text", policy), gain, gain);
    };
    // The flag is copied before confirm can change it. Read inside the action, it would already be
    // false for a player who has just ticked the box, and the price would be told to someone who
    // was asked about it.
    confirm(City::isShowTeachCostGold, offer, [policy, price, asked = bool(City::isShowTeachCostGold)] {
      if (!CCDataTools::CheckGoldIsEnough(price())) return;
      if (!asked) City::tellPrice(price(), "wifeandson.city.policy.act10");
      Protocol::Packet_C2S_RedChildCityGuide::of(City::child_pos, policy).send();
    });
  }

  Node *rows_ = nullptr, *noTargets_ = nullptr;
  Menu* buttons_ = nullptr;
  TargetCards* targets_ = nullptr;
  ActionPointBar* points_ = nullptr;
};

const Door kDoor = door<RCPolicyLayer>("RCPolicyLayer");

}  // namespace
}  // namespace family
