#include "campaign/elite/elite_pages.h"

#include "config/xml_data.h"
#include "ui/flows/elite_yield.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

// clang-format off
constexpr ElitePage kPages[kElitePages] = {
    {"UI/a/a523.png", "c274", "Image/Material/BZQH001.jpg", 20,
     "c194_1.png", "c194_2.png", "c194_3.png", "c193_2.png", "c193_3.png", 16, 17, 21, 29, 27, 37, 19},
    {"UI/a/a557.png", "c283", "Image/Material/BZQH013.png", 32,
     "c285_2.png", "c285_1.png", "c285_2.png", "c284_1.png", "c284_2.png", 40, 41, 43, 46, 44, 48, 42},
    {"UI/a/a637.png", "c309", "Image/Material/BZQH025.jpg", 50,
     "c311_1.png", "c311_2.png", "c311_1.png", "c310_2.png", "c310_1.png", 50, 51, 53, 56, 54, 58, 52},
    {"UI/a/a760.png", "c325", "Image/Material/BZQH026.jpg", 51,
     "c327_1.png", "c327_2.png", "c327_1.png", "c326_2.png", "c326_1.png", 59, 60, 62, 65, 63, 67, 61},
    {"UI/a/a826.png", "c353", "Image/Material/BZQH027.jpg", 52,
     "c349_1.png", "c349_2.png", "c349_1.png", "c348_2.png", "c348_1.png", 68, 69, 71, 74, 72, 76, 68},
    {"UI/a/hnssd05.jpg", "c367", "Image/Material/BZQH028.png", 54,
     "c366_1.png", "c366_2.png", "c366_1.png", "c365_2.png", "c365_1.png", 77, 78, 80, 83, 81, 85, 77},
};
// clang-format on

}  // namespace

std::string EliteStatics::getLeftNumStr(std::string_view counts) {
  for (const std::string& entry : TextTools::mySplit(counts, ';')) {
    const auto parts = TextTools::mySplit(entry, ',');
    if (!parts.empty() && config::toInt(parts[0]) == s_mapId) return parts.size() > 1 ? parts[1] : "0";
  }
  return "0";
}

const ElitePage& currentElitePage() { return kPages[std::clamp<int>(EliteStatics::s_mapId, 1, kElitePages) - 1]; }

std::string eliteTextKey(int map, int ElitePage::*number) {
  if (map < 1 || map > kElitePages) return {};
  return "dialog.supercampaign.text" + std::to_string(kPages[map - 1].*number);
}

void askHowManyCardsToBuy(int map, OnBuyOk* receiver) {
  showOnScene(make<CCMaxDailog>(elite::cardsAffordable(map), "dialog.supercampaign.text18", receiver,
                                gameText(eliteTextKey(map, &ElitePage::unit)), CCMaxDailog::kBuyCards, map),
              kEliteBoxZ);
}

}  // namespace campaign
