// The four talent pages on which every point adds the same effect.

#include "config/numbers.h"
#include "lord/talents/talent_page.h"
#include "protocol/master.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace lord {
namespace {

using namespace Protocol;

constexpr int kDearTalent = 36, kCheapPoints = 49;  // beyond these a point of it costs two
constexpr int kConfirmedTalent = 40, kPointsBeforeConfirming = 24;

class PointPage : public TalentPage {
 protected:
  using TalentPage::TalentPage;

  virtual std::string effectOf(XmlRecord talent, int points) const {
    return std::to_string(i64{talent.integer("unitEffect")} * points);
  }
  virtual void addPoint(const Row& row) { sendPoint(row.key); }
  void sendPoint(int key) { askToAdd(Packet_C2S_AllocMasterSkill::of(pageId, key)); }

 private:
  int keyOf(XmlRecord talent) const override { return talent.integer("effectType"); }

  void addLabels(Row& row) override {
    row.effect = label(panel, "", {525, row.lineY}, 18);
    row.count = label(panel, "", {730, row.lineY}, 18);
  }

  bool showPoints(Row& row, int points) override {
    row.effect->setText("+" + effectOf(row.talent, points));
    row.count->setText(strf("%d/%s", points, row.talent.chars("maxCount")));
    return points < row.talent.integer("maxCount");
  }

  void menuCallback(const Row& row) override {
    if (player::cityLevel() < row.talent.integer("levelLimit"))
      return toast(gameText("master.system.text5", row.talent.text("levelLimit")));
    addPoint(row);
  }
};

// The talents of attack.
class CCMasterAttackDialog : public PointPage {
 public:
  CCMasterAttackDialog() : PointPage(kAttackPage) {}

 private:
  void rowsBuilt() override { label(panel, "master.system.text29", {155, -15}, 14, kPointsGreen); }
  void pointAdded() override { Packet_C2S_MasterLoadAllInfo().send(); }

  int spentOn(XmlRecord talent, int points) const override {
    const bool dear = talent.integer("effectType") == kDearTalent;
    return points + (dear ? std::max(points - kCheapPoints - 1, 0) : 0);
  }

  void addPoint(const Row& row) override {
    const int cost = row.key == kDearTalent && recordedPoints(row.key) > kCheapPoints ? 2 : 1;
    if (pointsLeft < cost) return toast(gameText("master.system.text27", cost));
    sendPoint(row.key);
  }
};

// The talents of defence.
class CCMasterDefenseDialog : public PointPage {
 public:
  CCMasterDefenseDialog() : PointPage(kDefensePage) {}
};

// The talents of the economy, whose effects are percentages.
class CCMasterEconomicDialog : public PointPage {
 public:
  CCMasterEconomicDialog() : PointPage(kEconomyPage) {}

 private:
  std::string effectOf(XmlRecord talent, int points) const override {
    return std::to_string(config::wholePart(talent.number("unitEffect") * points * 100 + 1e-6)) + "%";
  }
};

// The remaining talents. Their reset can take the children and the wives along.
class CCMasterUniversalDialog : public PointPage {
 public:
  CCMasterUniversalDialog() : PointPage(kUniversalPage) {}

 private:
  std::string effectOf(XmlRecord talent, int points) const override {
    return TextTools::floatTostr(talent.real("unitEffect") * points);
  }

  void rowsBuilt() override {
    addChoice("master.system.text12", 520, GlobelValue::s_isSelectChildIdReset);
    addChoice("master.system.text13", 630, GlobelValue::s_isSelectBosmReset);
  }

  void addChoice(const char* caption, float x, u8& choice) {
    MenuItem* box = button(addMenu, {.looks = "c206", .at = {x, 30}}, {});
    label(box, caption, {box->width() + 23, box->height() / 2}, 16);
    Sprite* tick = picture(box, "d471.png", box->contentSize().centre());
    tick->setVisible(choice);
    box->setCallback({this, [tick, &choice] { menuBFAndCSelectCallBack(choice, tick); }});
  }

  static void menuBFAndCSelectCallBack(u8& choice, Sprite* tick) {
    choice = !choice;
    tick->setVisible(choice);
  }

  Packet_C2S_ResetMasterSkill resetRequest() const override {
    return Packet_C2S_ResetMasterSkill::of(pageId, GlobelValue::s_isSelectChildIdReset,
                                           GlobelValue::s_isSelectBosmReset);
  }

  void addPoint(const Row& row) override {
    if (row.key != kConfirmedTalent || recordedPoints(row.key) != kPointsBeforeConfirming) return sendPoint(row.key);
    question(this, {.text = row.talent.text("desc"),
                    .z = kQuestionZ,
                    .tick = true,
                    .caption = "wifeandson.nonoitce222",
                    .yes = [this](bool) { sendPoint(kConfirmedTalent); }});
  }
};

const Door kDoors[] = {
    door<CCMasterAttackDialog>("CCMasterAttackDialog"),
    door<CCMasterDefenseDialog>("CCMasterDefenseDialog"),
    door<CCMasterEconomicDialog>("CCMasterEconomicDialog"),
    door<CCMasterUniversalDialog>("CCMasterUniversalDialog"),
};

}  // namespace
}  // namespace lord
