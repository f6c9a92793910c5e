#pragma once

#include "engine/label.h"
#include "engine/menu.h"
#include "platform/types.h"
#include "state/for_player.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/notices.h"

class CCGeneralsPanel;
class TrainInfoPanel;
namespace Protocol {
struct SGeneralInfo;
}

namespace generals {

// Lifts a general in training to his next level at once, for merit or gold; a held button goes on doing so.
class SuddenFightPanel : public Layer, public OnOk {
 public:
  // Who was last offered a reincarnation. Until one has been made, nobody else is.
  static inline ForPlayer<u32> s_curGeneralInfo;

  SuddenFightPanel(CCGeneralsPanel* generals, TrainInfoPanel* training);

  void loadWidget(float);
  void updateInfo(int generalId);
  void menuCallBack(Object* sender);
  void flight();
  void goldFlight();
  void onOk(bool ticked) override;
  void waitRes(float);
  void waitRestruction(float);
  void oneSuddenFightloadRes(bool ok, int code);

  // For the window, which hears of every touch after the buttons.
  void StartCheckLongPress();
  void StopLongPress();
  void waitLongPress(float);

 private:
  enum class Confirm { Nothing, Gold, Reincarnation };

  const Protocol::SGeneralInfo* chosenGeneral() const;
  bool mayBreakThrough();
  void offerOneKey(const Protocol::SGeneralInfo& general);
  void confirmFirst(Confirm kind, Saying text);
  void repeatPressed();
  void sendBreakthrough(bool withGold);
  void showRestructionDlg(const Protocol::SGeneralInfo& general);
  void showRes();
  static void showError(const char* key);

  Weak<CCGeneralsPanel> m_generalsPanel;
  Weak<TrainInfoPanel> m_trainInfoPanel;
  TextNode *m_needLabel = nullptr, *m_ownedLabel = nullptr, *m_expLabel = nullptr;
  MenuItem *meritButton_ = nullptr, *goldButton_ = nullptr, *m_pressedItem = nullptr;
  Weak<Node> box_;
  Confirm m_confirmKind = Confirm::Nothing;
  u32 m_generalId = 0;
  u32 subject_ = 0;  // of the breakthrough or question under way
  i64 m_goldPrice = 0;
  bool m_longPress = false;
};

}  // namespace generals
