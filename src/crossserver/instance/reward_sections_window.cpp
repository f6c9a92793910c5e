#include "crossserver/instance/instance_team.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

constexpr const char* kSectionKeys[] = {"personalReward", "teamReward", "speclalReward"};

// The personal, team and special rewards that it is opened with.
class CCAncientBattleRewardExtDialog : public CCDialogUiExt<CCAncientBattleRewardExtDialog> {
 public:
  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a705.png", kScreenCentre);
    button(addMenuTo(this, 50), {"c272", {}, {530, 423}, kCloseTag}, getHandler());
    Vec cursor{370, 330};
    for (size_t i = 0; i < std::size(kSectionKeys); ++i)
      cursor = createLable(back, jsonMember(m_json, kSectionKeys[i]), kSectionTitles[i], cursor);
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }

 private:
  // Returns where the next section begins.
  static Vec createLable(Node* parent, const Json::Value& lines, const char* titleKey, Vec cursor) {
    if (lines.isNull()) return cursor;
    addLabel(parent, gameText(titleKey), cursor, kYellow, Align::Left, 23);
    if (!lines.isArray()) return cursor;
    int shown = 0;
    for (const Json::Value& line : lines) {
      if (line.isString())
        addLabel(parent, line.asString(), cursor + Vec{30, -25 - 18 * shown++}, kWhite, Align::Left, 17);
    }
    return cursor - Vec{0, 55 + 18 * std::max(shown - 1, 0)};
  }
};

const Door kDoor = door<CCAncientBattleRewardExtDialog>(
    "CCAncientBattleRewardExtDialog", R"({"personalReward": ["银币*2000", "橙晶*5"], "teamReward": ["黄金*10"]})");

}  // namespace
}  // namespace crossserver::instance
