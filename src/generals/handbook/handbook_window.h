#pragma once

#include "state/for_player.h"
#include "ui/dialog/dialog_template.h"

namespace generals {

class CCNewHandBookFormationLayer;
class CCNewHandBookLayer;

inline constexpr int kHandbookPageZ = 255;

// How much a general is used, all his stages together.
struct HandbookUsage {
  explicit HandbookUsage(const std::string& generalName);

  float barFill() const;  // 0 to 1
  std::string text() const;

  float share = 0;
};

// The handbook on the HUD: all generals by camp, and the recommended formations.
class CCNewHandBookDialog : public CCDialogUiExt<CCNewHandBookDialog> {
 public:
  static inline ForPlayer<std::map<int, i64>> general_use_all;          // by id
  static inline ForPlayer<std::map<std::string, i64>> general_use_now;  // by name
  static void ResetData();

  void OnInit() override;
  void OnClick(int tag) override;
  void onResourceLoaded(bool ok, int code);
  void OnInitUI();
  void waitUseInfo(float);

 private:
  Weak<Menu> tabs_;
  Weak<CCNewHandBookLayer> generalPage_;
  Weak<CCNewHandBookFormationLayer> formationPage_;
};

}  // namespace generals
