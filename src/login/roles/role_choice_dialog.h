#pragma once

#include "ui/kit/modal_layer.h"
#include "ui/widgets/scroll_views.h"

namespace Protocol {
struct AccountInfo;
}

namespace login {

class CCMultiLoginDialog;

// Whether a merge of servers has given the role this name: it ends in "--" and digits, if any.
bool isMergeName(std::string_view roleName);

// The cards of the account's roles, of which one can be chosen.
class RoleList : public CCScrollViewFix {
 public:
  static constexpr int kNameTag = 198857, kTickTag = 198875;

  explicit RoleList(CCMultiLoginDialog* dialog);

  void select(Object* item);
  void tickOnly(int index);
  MenuItem* chosenItem() const { return chosen_; }  // its tag is the role's index; null while none is chosen

 private:
  CCMultiLoginDialog* dialog_;
  MyRadioMenu* menu_;
  MenuItem* chosen_ = nullptr;
};

// After a merge of servers an account may have several roles: the player picks the one to play.
class CCMultiLoginDialog : public ModalLayer {
 public:
  // Adds itself to the running scene. `parentLayer` is the loading screen, which can't go on without a role.
  explicit CCMultiLoginDialog(std::string backgroundFile = "UI/a/a416_2.png", Node* parentLayer = nullptr, int z = 56,
                              float anchorX = 0.5f, float anchorY = 0.5f, float width = 800, float height = 480);

  void resCheckRes(bool ok, int code);
  void init(const std::string& backgroundFile);

  void removeCallBack(Object* sender);
  void enterGame(Object* sender);
  void chooseRole(Object* sender);  // as the default
  void changeRoleName(Object* sender);
  void selectRole(Object* item);
  void changeButtonStatus(bool visible);
  void changeNameButton(bool visible);
  void changeNameShow(u64 roleId, const std::string& name, size_t length);
  void enterAs(const std::string& roleName);

  void enterGameSchedule(float);
  void loadCharInfo(float);
  void chooseGameSchedule(float);

 private:
  const Protocol::AccountInfo* chosenRole() const;

  Weak<Node> loading_;
  std::string m_background;
  bool m_ready = false;
  RoleList* m_roleList = nullptr;
  MenuItem *m_defaultButton = nullptr, *m_renameButton = nullptr;
  int m_chosenIndex = 0;
};

}  // namespace login
