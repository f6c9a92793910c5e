#include "teambattle/hall/hall.h"
#include "ui/flows/countries.h"

namespace teambattle {
namespace {

constexpr int kCloseTag = 1, kTipZ = 100, kRows = 10;
constexpr float kRowHeight = 33;
constexpr Size kTipSize{250, 200};
constexpr Piece kButtons[] = {button("c272", "", {535, 425}).tagged(kCloseTag)};
constexpr const char* kTipKeys[] = {"team_leader", "index",       "rank",       "team_score",
                                    "team_num",    "total_power", "server_name"};

Colour rankColour(int rank) {
  constexpr Colour kPodium[] = {kOrange, {185, 0, 255}, {131, 3, 0}};
  return rank >= 1 && rank <= std::ssize(kPodium) ? kPodium[rank - 1] : kWhite;
}

}  // namespace

// The best teams. A finger on a row shows that team's details.
class CCMultiBattleRankDialog : public CCMultiBattleDialogUi<CCMultiBattleRankDialog> {
 public:
  void OnInit() override {
    holdOpener();
    m_json = listIn(CCMultiBattleDialog::known("rank_list"));
    addButtons(kButtons);
    m_listPanel = picture(this, "UI/a/a693.png", kScreenCentre);
    const Vec top{m_listPanel->width() / 2, m_listPanel->height()};
    picture(m_listPanel, "UI/a/a626.png", top - Vec{0, 22});
    addPanelTitle(m_listPanel, "multibattle.rank.text1", 17, kYellow);
    label(m_listPanel, "multibattle.rank.text2", top + Vec{-70, -55}, 16);
    label(m_listPanel, "multibattle.rank.text3", top + Vec{95, -55}, 16);
    for (int i = 0; i < std::min<int>(m_json.size(), kRows); ++i) addRow(m_json[i], 312 - 32.5f * i);
    addTip();
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

  int OnDragBegin(Vec point) override {
    const Vec at = m_listPanel->fromWorld(point);
    if (at.x < 0 || at.x > 300 || at.y < 0 || at.y >= kRows * kRowHeight) return 0;
    const int row = kRows - 1 - int(at.y / kRowHeight);
    const Json::Value& team = std::as_const(m_json)[row];
    // Above the first rows there is no room for the tip.
    if (!jsonText(team, "team_leader").empty())
      showTip(fromWorld(point) + Vec{15, row < 3 ? -kTipSize.height : 0}, team);
    return 0;
  }

  void OnDragEnd(int, Vec) override { hideTip(); }

 private:
  void addRow(const Json::Value& team, float y) {
    const int rank = jsonInt(team, "rank");
    const Colour colour = rankColour(rank);
    if (const CountryLook* country = countryLook(jsonInt(team, "country")))
      label(picture(m_listPanel, country->flag, {25, y}), country->name, {14, 20}, 16, colour);
    label(m_listPanel, std::to_string(rank) + "." + jsonText(team, "team_leader"), {50, y}, 13, colour, kLeft);
    label(m_listPanel, jsonText(team, "team_score"), {240, y}, 13, colour);
  }

  void addTip() {
    m_tipPanel = add(make<ColourLayer>(kBlack, 180, kTipSize), {}, kTipZ);
    for (int i = 0; i < std::ssize(m_tipValues); ++i) {
      const Vec seam{95, 180 - 26 * i};
      label(m_tipPanel, gameText(strf("multibattle.rank.tip%d", i + 1)), seam, 16, kWhite, kRight);
      m_tipValues[i] = label(m_tipPanel, {}, seam, 16, kYellow, kLeft);
    }
    hideTip();
  }

  void showTip(Vec corner, const Json::Value& team) {
    for (size_t i = 0; i < m_tipValues.size(); ++i) m_tipValues[i]->setText(jsonText(team, kTipKeys[i]));
    m_tipPanel->setPosition(corner);
    m_tipPanel->setVisible(true);
  }

  void hideTip() { m_tipPanel->setVisible(false); }

  Node *m_listPanel = nullptr, *m_tipPanel = nullptr;
  std::array<Label*, std::size(kTipKeys)> m_tipValues{};
};

static const Door kDoor = door<CCMultiBattleRankDialog>("CCMultiBattleRankDialog");

}  // namespace teambattle
