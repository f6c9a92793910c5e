#include "generals/award/restructure_panel.h"

#include "protocol/general.h"
#include "state/generals.h"
#include "ui/kit/figures.h"
#include "ui/kit/pieces.h"

namespace generals {

GeneralRestructionPanel::GeneralRestructionPanel() {
  const Sprite* back = picture(this, "UI/a/a225.png", {}, kBottomLeft);
  label(this, "dialog.general.restructionpanel.title", {back->width() / 2, back->height() - 13}, 14, kPaleYellow);
  label(this, "dialog.general.restructionpanel.desc", {back->width() / 2, 130}, 15);
  count_ = addRow("dialog.general.restructionpanel.num", 90);
  level_ = addRow("dialog.general.restructionpanel.lvl", 50);
  level_->setColour({51, 204, 0});
}

TextNode* GeneralRestructionPanel::addRow(const char* key, float y) {
  Sprite* row = picture(this, "UI/a/a130.png", {100, y});
  label(row, key, {42, row->height() / 2}, 15, kCream);
  return figureLabel(row, "", {120, row->height() / 2});
}

void GeneralRestructionPanel::updateRestructionInfo(unsigned generalId) {
  const Protocol::SGeneralInfo* general = roster::findGeneral(generalId);
  if (!general) return;
  count_->setText(std::to_string(general->reincarnationTimes));
  level_->setText(std::to_string(general->rebirthLevel));
}

}  // namespace generals
