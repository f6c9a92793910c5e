#include "engine/text_field.h"
#include "protocol/requests/cross_server.h"
#include "teambattle/common.h"
#include "teambattle/dialog.h"

namespace teambattle {
namespace {

enum Tag { kCreateTag = 1, kCancelTag, kSaveTag };
constexpr int kMostLevel = 203, kMostPower = 999999;

constexpr Piece kCreate[] = {textButton("c232", "multibattle.createteam.text6", {300, 140}, kCreateTag, kStraw)};
constexpr Piece kSave[] = {textButton("c232", "multibattle.createteam.text8", {300, 140}, kSaveTag, kStraw)};
constexpr Piece kCancel[] = {textButton("c232", "multibattle.createteam.text7", {500, 140}, kCancelTag, kStraw)};

// The keyboard may still be open, and the field not yet kept in its range.
u32 numberOf(const TextField* field, int most) {
  return std::clamp<i64>(std::strtoll(field->text().c_str(), nullptr, 10), 0, most);
}

void keepInRange(TextField* field, int number, int most) {
  field->setText(std::to_string(std::clamp(number, 0, most)));
}

}  // namespace

// Founds a team, or changes what it asks of new members.
class CCMultiBattleCreateTeamDialog : public CCMultiBattleDialogUi<CCMultiBattleCreateTeamDialog> {
 public:
  void OnInit() override {
    holdOpener();
    Sprite* back = picture(this, "UI/a/a141.png", kScreenCentre);
    const Vec top{back->width() / 2, back->height()};
    addPanelTitle(back, "multibattle.createteam.text1", 20, kWhite);
    addPanelTitle(back, "multibattle.createteam.text2", 55, kWhite);
    label(back, "multibattle.createteam.text3", top + Vec{-165, -90}, 16);
    label(back, "multibattle.createteam.text4", top + Vec{75, -90}, 16);
    m_levelField = addField(back, {142, 192}, "level", {this, &CCMultiBattleCreateTeamDialog::TextFieldLvNumCallback});
    m_powerField =
        addField(back, {383, 192}, "power", {this, &CCMultiBattleCreateTeamDialog::TextFieldPowerNumCallback});

    const bool edit = jsonBool(m_json, "edit");
    if (!edit) textBlock(back, "multibattle.createteam.text5", {35, 160}, 16, kWhite, {430, 0, Align::Left}, kTopLeft);
    addButtons(kCancel, addButtons(edit ? kSave : kCreate));
  }

  void OnClick(int tag) override {
    const u32 level = numberOf(m_levelField, kMostLevel), power = numberOf(m_powerField, kMostPower);
    if (tag == kCreateTag) Protocol::Packet_C2S_CrossServerCorpsCreate::of(level, power).send();
    if (tag == kSaveTag)
      Protocol::Packet_C2S_CrossServerCorpsEdit::of(jsonInt64(m_json, "team_id"), level, power).send();
    Close();
  }

  void TextFieldLvNumCallback(int num) {
    logDebug("CCMultiBattleCreateTeamDialog::TextFieldLvNumCallback num=%d", num);
    if (m_levelField) keepInRange(m_levelField, num, kMostLevel);
  }

  void TextFieldPowerNumCallback(int num) {
    logDebug("CCMultiBattleCreateTeamDialog::TextFieldPowerNumCallback num=%d", num);
    if (m_powerField) keepInRange(m_powerField, num, kMostPower);
  }

 private:
  // It begins with what holds now.
  TextField* addField(Node* back, Vec at, const char* key, Callback<int> closed) {
    return addTextField(picture(back, "d938.png", at), std::to_string(jsonInt64(m_json, key)), {43, 15},
                        {0, 0, 108, 35}, kCentre, true, 20, std::move(closed), "", 500);
  }

  Weak<TextField> m_levelField, m_powerField;
};

static const Door kDoor = door<CCMultiBattleCreateTeamDialog>("CCMultiBattleCreateTeamDialog");

}  // namespace teambattle
