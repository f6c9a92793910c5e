#pragma once

// To embed it:
//
//   breakthrough_ = add(make<CSeaSuddenFightPanel>(generals_, Callback<float>{this, &Window::trainTimer}), {479, 11});
//
// The navy card (navy_card.h) tells it which general is chosen.

#include "engine/label.h"
#include "engine/layer.h"
#include "platform/types.h"

class CCGeneralsPanel;
namespace Protocol {
struct SGeneralInfo;
}

i64 navyExperienceOf(u32 level);                                              // that it takes to pass a navy level
i64 navyMeritNeeded(const Protocol::SGeneralInfo& general);                   // for the rest of his level
i64 navyMeritNeeded(const Protocol::SGeneralInfo& general, int targetLevel);  // for several levels at once

// Buys a general in navy training the rest of his level with merit, or leads to buying several.
class CSeaSuddenFightPanel : public Layer {
 public:
  CSeaSuddenFightPanel(CCGeneralsPanel* panel, Callback<float> trainTimer);  // the timer runs after a breakthrough

  void loadWidget(float);
  void updateInfo(int id);
  void menuCallBack(Object* sender);
  void waitRes(float);
  void oneSuddenFightloadRes(bool ok, int code);
  void showError(std::string key);

 private:
  Weak<CCGeneralsPanel> generalsPanel;
  Callback<float> trainDialog;
  TextNode *meritCostLabel = nullptr, *expGainLabel = nullptr;
  u32 shownGeneralId = 0;
};
