#pragma once

#include "generals/soul/soul_page.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace generals {

// A dialog over the soul page. The page is not rebuilt while it lives, since new buttons would take its touches.
template <class T>
class SoulSubDialog : public CCDialogUiExt<T> {
 public:
  ~SoulSubDialog() override {
    if (this->m_pOpener) this->m_pOpener->ResumeRefresh();
  }

 protected:
  static constexpr int kOutcomeAnswer = Protocol::Packet_S2C_GeneralSoulEquipInfo::kId;

  // The first step of every build. Gives the menu for its buttons.
  Menu* beginBuild() {
    constexpr int kMenuZ = 50;
    if (this->m_pOpener) this->m_pOpener->PauseRefresh();
    return addMenuTo(this, kMenuZ);
  }

  static i64 gainOf(const Beast& beast) { return i32(GlobelValue::generalSoulEquipInfo.*beast.gain); }

  // Leaves the outcome in a box of the page: `total`, then what each beast has gained.
  void closeWithOutcome(int boxId, const char* key, i64 total) {
    this->Close();
    const auto& [dragon, tiger, suzaku, basaltic, roc] = kBeasts;
    const std::string text =
        gameText(key, total, gainOf(dragon), gainOf(tiger), gainOf(suzaku), gainOf(basaltic), gainOf(roc));
    CCNewGeneralSoulDialog::addConfirmDialogToScene(boxId, text, true, 16);
  }
};

}  // namespace generals
