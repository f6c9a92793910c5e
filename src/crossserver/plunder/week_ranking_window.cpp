#include "crossserver/plunder/war.h"

namespace crossserver {
namespace {

using namespace plunder;

constexpr int kRanked = 10;

void addRow(Node* panel, float y, Colour colour, const std::array<Text, 4>& cells) {
  constexpr float kColumns[] = {35, 90, 200, 320};
  for (size_t i = 0; i < cells.size(); ++i) label(panel, cells[i], {kColumns[i], y}, 16, colour);
}

// The ten with the most merit this week, and the player himself.
class CCCrossPlunderJunXunDialog : public HoldsOpener<CCCrossPlunderJunXunDialog> {
 public:
  void OnInit() override {
    holdOpener();
    addRankingToggle(addMenuTo(this, kMenuZ), "d358.png", 1, {this, &DialogCore::Close});
    Sprite* panel = picture(this, "UI/a/a711.png", {617, 202});
    const float top = panel->height() - 18;
    addRow(panel, top, kWhite,
           {"crossplunder.rank2", "crossplunder.rank3", "crossplunder.rank4", "crossplunder.rank5"});
    for (int rank = 1; rank <= kRanked; ++rank) {
      const Json::Value& row = jsonMember(jsonMember(m_json, "rank_top10"), to_str(rank));
      addRow(panel, top - 29 - 28.6f * (rank - 1), colourOfRank(rank),
             {to_str(rank), to_str(jsonInt64(row, "credit")), jsonText(row, "name"), jsonText(row, "country_name")});
    }
    const Json::Value& own = jsonMember(m_json, "rank_myself");
    const i64 rank = jsonInt64(own, "rank");
    addRow(panel, 18, kSand,
           {rank ? to_str(rank) : gameText("crossplunder.rank6"), rank ? to_str(jsonInt64(own, "credit")) : "",
            jsonText(own, "name"), jsonText(own, "country_name")});
  }
};

const Door kDoor = door<CCCrossPlunderJunXunDialog>("CCCrossPlunderJunXunDialog");

}  // namespace
}  // namespace crossserver
