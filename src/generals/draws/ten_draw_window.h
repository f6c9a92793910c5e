#pragma once

#include "generals/draws/draws.h"
#include "state/for_player.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace generals {

// The results of a multiple draw, dealt out as cards.
class CCNew10Choose : public ModalLayer {
 public:
  static inline ForPlayer<bool> m_bIsSkipAnimal;

  explicit CCNew10Choose(Draw::Kind kind) : draw_{kind, true} {}

  void initUI();  // with the results of the last answer
  void showNotice() const;
  void menuBtnCallback(Object* sender);
  void onOk(bool doNotRemind);
  void onCancel();
  void waitResponse(float);

 private:
  int cardCount() const;
  void addButtons();
  void enableButtons(bool enabled);
  void animCallback(Node* box);
  void dealCards();
  void animItemMoveToCallback();
  Sprite* cardOf(const Drawn& result) const;
  void drawAgain();
  void onClose();
  void autoSell(bool inWindow);
  void sendSellRequest(const Drawn& item, bool inWindow);

  const Draw draw_;
  std::vector<Drawn> results_;
  int shownCards = 0;
  Sheets sheets_;
  CCNoticeLayer* notices_ = nullptr;
  Sprite* sidePicture_ = nullptr;
  CCScrollViewFix* view_ = nullptr;
  Node* cards_ = nullptr;
  std::vector<MenuItem*> buttons_;
};

}  // namespace generals
