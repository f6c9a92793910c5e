#pragma once

#include "login/roles/role_creation_layer.h"
#include "ui/kit/with_files.h"

namespace login {

// The map of the creation scene: the player picks one of three countries, or lets the server choose.
class CCCreateCharacterNewLayer184 : public RoleCreationLayer {
 public:
  static constexpr int kChoices = 4, kAnyCountryTag = 3;  // a choice is known by its button's tag

  explicit CCCreateCharacterNewLayer184(Scene* scene);

  void menuCallbackExt(Object* item);
  void resetCountry(MenuItem* item, int country);
  void Anim_Begin(int tag);
  void Anim_End(int tag);
  void ShowAnimBeforeChoose(float);

 private:
  void beforeChannelReport() override;
  void beforeWebReport() override;

  Sheets sheets_;
  Scene* scene_;
  MenuItem* selectedItem_ = nullptr;
  std::array<MenuItem*, kChoices> items_{};
  std::array<Sprite*, kChoices> markers_{};
  Sprite* glow_ = nullptr;
};

// Over the map: five generals of the chosen country, and the role's name.
class CCChooseCountryLayer : public ModalLayer {
 public:
  static constexpr int kTag = 111;

  CCChooseCountryLayer(int choiceTag, CCCreateCharacterNewLayer184* owner);

  void enterGameCallBack(Object* sender);
  void MenuBack(Object* sender);
  void createWJIcon(int position, int choiceTag, int generalId);
  InputField* nameField() const { return nameField_; }

 private:
  void addNameRow(Menu* buttons);
  void showCountry(int choiceTag, Node* generalsPanel);

  Weak<CCCreateCharacterNewLayer184> owner_;
  InputField* nameField_;
};

}  // namespace login
