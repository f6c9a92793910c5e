#pragma once

#include "engine/menu.h"
#include "platform/types.h"
#include "state/for_player.h"
#include "state/window_statics.h"
#include "ui/dialog/receivers.h"
#include "ui/widgets/scroll_views.h"

class CCGeneralsPanel;
namespace Protocol {
struct Packet_S2C_BosomFriendInfo;
struct SGeneralInfo;
}  // namespace Protocol

// The scrolling heads inside a CCGeneralsPanel, and the button that buys more places. Windows use the panel.
class GeneralList : public CCScrollViewFix, public OnOk, public GeneralListStatics {
 public:
  enum class Content { None, Generals, Beauties };
  static constexpr float kRowHeight = 90;
  static inline ForPlayer<Vec> offset_maintain;  // where the last list stood

  explicit GeneralList(CCGeneralsPanel* panel);

  // Both replace all rows, show the top and choose a row as a tap would.
  void showGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, int startRow, bool withCountLine);
  void showBeauties(const Protocol::Packet_S2C_BosomFriendInfo& info);
  // After a change of the roster: the same general stays chosen, and the player where he had scrolled to.
  void renewGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool withCountLine);
  Content content() const { return content_; }

  MenuItem* createGeneralItem(int generalId);
  static void addGeneralTag(Node* item, int quality);
  void menuCallBack(Object* sender);
  u32 getSelectMenuGeneralId() const;

  void setGeneralStatus(unsigned id, bool shown);
  void setGeneralStar(unsigned id, bool shown);
  void setGeneralEqNumIconStatus(unsigned id);
  void cleanInFormationGenerals();
  void SetInFormationGenerals();
  void setMainGeneral(unsigned) {}  // he has no mark

  void addGeneralPos(Object* sender = nullptr);
  void onOk(bool) override;
  void waitRes(float);

 private:
  void addGenerals(const std::vector<Protocol::SGeneralInfo*>& generals, bool withCountLine);
  std::vector<u64> ids() const;
  void beginRows(Content content, Rect view, float height);
  void placeRow(MenuItem* item, int row, float topMargin);
  MenuItem* headItem(int id, const std::string& file, const std::string& name, Colour colour);
  MenuItem* rowOf(unsigned id) const;
  void choose(size_t row);
  void chooseNone();

  CCGeneralsPanel* panel;
  Menu* menu;
  std::vector<MenuItem*> rows_;
  Weak<MenuItem> selectItem, addItem;
  Content content_ = Content::None;
};
