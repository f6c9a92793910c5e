#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "generals/epiphany/feeder.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/generals/general_card.h"
#include "ui/widgets/stretched.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kTopLevel = 20;
constexpr Colour kGrowthGreen{97, 244, 48};

struct SuperGrade {
  int from;
  const char* letter;
  Colour colour;
};
constexpr SuperGrade kGrades[] = {
    {16, "S", {242, 0, 0}},  {11, "A", {255, 74, 30}}, {8, "B", {255, 145, 70}},
    {4, "C", {253, 197, 2}}, {0, "D", {255, 255, 0}},
};

u32& pellets() { return GlobelValue::s_AddPelletNum.pelletValues[Packet_S2C_CrossBattle_AddPellet::kTrainingPellets]; }

u32 getNeedYuanDanNums(int level) { return level >= kTopLevel ? 0 : (level <= 10 ? 4 : 5) * (level + 1); }

// Raises a special general's growth, step by step, for pellets.
class CCSpeacialGeneral : public ModalLayer {
 public:
  explicit CCSpeacialGeneral(int generalId)
      : generalId(generalId),
        general_(StoreLookups::getGeneralInfo(generalId)),
        special_(GeneralLookups::getGeneralSuper(generalId)) {
    withFiles(this, {{"UI/a/a113.png", "UI/a/a99{4..7}.png"}}, &CCSpeacialGeneral::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    addFrame({"UI/a/a994.png"});
    const auto [width, height] = background->contentSize();
    if (background->frame()) closeButton->setPosition({width + 110, height + 35});
    label(background, "speacial.general.text1", {width / 2, 380}, 14, kPaleYellow);
    addPanel({width / 2, height / 2 + 20});
    trainButton = button(menu,
                         {.looks = {"c48_1.png", "c48_2.png", "c47_3.png"},
                          .text = "speacial.general.text1",
                          .at = {width / 2 + 120, height / 10 + 90},
                          .size = 20,
                          .colour = kWhite},
                         {this, &CCSpeacialGeneral::menuTrainCallback});
    picture(background, "d1160_1.png", {width / 2 - 20, 25});
    pelletLabel = addFigure(background, "", {width / 2, 25}, kWhite, kLeft);
    updateInfos();
    notifications::observe(events::kGeneralRenewed, {this, &CCSpeacialGeneral::updateInfos});
  }

  // The general's new record may have come by now, so the price is the one that the request went out with.
  void waitMenuTrain(float) {
    if (!take<Packet_S2C_CrossBattle_UsePellet>(this, {.keep = true})) return;
    pellets() -= std::min(trainCost, pellets());
    updateInfos();
  }

 private:
  struct GrowthRow {
    const char* key;
    Label *grade, *growth, *step;
  };

  int superLevel() const {
    const SGeneralInfo* record = roster::findListed(generalId);
    return record ? std::max<int>(record->superLevel, 0) : 0;
  }
  float stepOf(const char* key) const { return special_.real(key) / kTopLevel; }

  void addPanel(Vec at) {
    Node* panel = background->add(stretched("UI/a/a995.png", {{15, 15}, {10, 10}}, {418, 205}), at);
    addSpecialPortrait(panel, general_, {100, 120});
    label(panel, general_.text("name"), {100, 40}, 14, {255, 51, 51});
    Sprite* plate = picture(panel, "UI/a/a996.png", {270, 160});
    label(plate, "speacial.general.init", plate->contentSize().centre(), 14, kPaleYellow);
    if (!general_ || !special_) return;

    for (int i = 0; i < 3; ++i) {
      const char* key = kGrowthNames[i];
      Sprite* strip = picture(panel, "UI/a/a997.png", {270, 120 - 40 * i});
      const float third = strip->width() / 3, y = strip->height() / 2;
      label(strip, gameText(strf("speacial.general.text%d", i + 2)), {strip->width() / 5, y}, 18);
      label(strip, "/" + float2string2(general_.real(key) + special_.real(key)), {2 * third + 35, y}, 18);
      rows_.push_back({key, label(strip, {}, {third + 20, y}, 18),
                       label(strip, {}, {2 * third - 5, y}, 18, kGrowthGreen),
                       label(strip, "+" + float2string2(stepOf(key)), {2 * third + 90, y}, 18, kGrowthGreen)});
    }
  }

  void updateInfos() {
    const int level = superLevel();
    const SuperGrade& grade = *std::find_if(std::begin(kGrades), std::end(kGrades),
                                            [level](const SuperGrade& each) { return level >= each.from; });
    for (const GrowthRow& row : rows_) {
      row.grade->setText(grade.letter);
      row.grade->setColour(grade.colour);
      row.growth->setText(float2string2(general_.real(row.key) + stepOf(row.key) * level));
      row.step->setVisible(level < kTopLevel);
    }
    trainButton->setEnabled(level < kTopLevel && !rows_.empty());
    pelletLabel->setText(getYuanDanString());
  }

  std::string getYuanDanString() const { return strf("%u/%u", getNeedYuanDanNums(superLevel()), pellets()); }

  void menuTrainCallback() {
    trainCost = getNeedYuanDanNums(superLevel());
    if (pellets() < trainCost) return toast("speacial.general.notEnough.qianyuandan", kToastRed, {400, 200});
    ask(this, Packet_C2S_CrossBattle_UsePellet::of(generalId), &CCSpeacialGeneral::waitMenuTrain);
  }

  const int generalId;
  const XmlRecord general_, special_;
  std::vector<GrowthRow> rows_;
  TextNode* pelletLabel = nullptr;
  MenuItem* trainButton = nullptr;
  u32 trainCost = 0;
};

const Door kDoor = door(
    "CCSpeacialGeneral", [](const Open& o) -> Node* { return make<CCSpeacialGeneral>(jsonInt(o.p, "generalId")); },
    R"({"generalId": 31})");

}  // namespace
}  // namespace generals
