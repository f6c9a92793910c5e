#include "management/old_settings/settings_list.h"
#include "state/globel_value.h"

namespace management {
namespace {

constexpr int kSaveTag = 26, kSavedNoteZ = 100, kQuestionZ = 50;

// The older window of the assistant's settings, which keeps changes only if they are saved.
class CCAssistantDialog : public ModalLayer {
 public:
  CCAssistantDialog() {
    CCProgress::openProgress();
    withFiles(this,
              {{"UI/a/a458.png", "UI/a/jzxiaomishu.png", "UI/a/jz020_1.png", "UI/a/jz015_1.png", "UI/a/jz012_1.png",
                "UI/a/jz003_1.png"}},
              &CCAssistantDialog::resBackCheck);
  }

  void resBackCheck(bool ok, int) {
    CCProgress::closeProgress();
    if (loaded(this, ok)) waitRes(0);
  }

  void waitRes(float) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a458.png", {175, 300}),
        label("assistant.title", {400, 405}, 18, kPaleYellow),
        label("assistant.girl1", {175, 215}, 18, {51, 204, 0}),
        label("assistant.girl2", {175, 192}, 16),
        label("assistant.tip", {175, 145}, 16).boxed(170, 98),
        button("c48", "assistant.save.config", {175, 90}, calls<&CCAssistantDialog::menuSaveConfig>)
            .font(20)
            .tagged(kSaveTag),
    };
    addFrame({.back = "UI/a/a151.png", .closeInset = 0});
    addPieces(this, kLayout, {.menu = menu});
    list_ = add(make<CCAssistantScroll>(), {268, 65});
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (!list_->saved)
      return void(
          question(this, {.text = "assistant.dialog.config", .z = kQuestionZ, .yes = [this](bool) { onOk(); }}));
    setAutoFoodDraftAndPoliticsReward();
    removeFromParent();
  }

 private:
  void menuSaveConfig() {
    logDebug("GlobelValue::assistantSetting_sendData_Temp=%s", GlobelValue::assistantSetting_sendData_Temp.c_str());
    const bool sent = saveEdits();
    logDebug("GlobelValue::assistantSetting_sendData=%s", GlobelValue::assistantSetting_sendData.c_str());
    if (!sent) return;
    list_->saved = true;
    notice("assistant.dialog.savesuccess", kSavedNoteZ);
  }

  static void setAutoFoodDraftAndPoliticsReward() {
    if (GlobelValue::vec2.size() < 27) return;
    for (size_t entry : {25, 26}) GlobelValue::vec2[entry] = olderOption(entry);
  }

  void onOk() {
    GlobelValue::s_tempSwitchFlag = GlobelValue::switchMap;
    GlobelValue::s_tempVec2 = GlobelValue::vec2;
    GlobelValue::s_tempVec3 = GlobelValue::vec3;
    removeFromParent();
  }

  CCAssistantScroll* list_ = nullptr;
};

const Door kDoor = door<CCAssistantDialog>("CCAssistantDialog");

}  // namespace
}  // namespace management
