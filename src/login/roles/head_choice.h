#pragma once

#include "login/roles/role_creation_layer.h"
#include "ui/kit/with_files.h"

namespace login {

// Creation screens in which the player chooses a head in place of a country.

// A man or a woman, and the name, on one screen.
class CCCreateCharacterNewLayer : public RoleCreationLayer {
 public:
  enum ButtonTag { kMaleTag, kFemaleTag };

  explicit CCCreateCharacterNewLayer(Scene* scene);
  void resCheckRes(bool ok, int code);

 private:
  void addDescription(Node* stage);
  void addNameRow();
  void choose(ButtonTag tag);

  Sheets sheets_;
  std::array<Sprite*, 2> figures_{};
  Label *headName_ = nullptr, *firstLine_ = nullptr, *secondLine_ = nullptr;
};

// The first of two steps: the name.
class CCreateCharacterLayer : public RoleCreationLayer {
 public:
  CCreateCharacterLayer();

 private:
  void nameReserved() override;
};

// The second: one of nine heads.
class CCreateCharacterLayer1 : public RoleCreationLayer {
 public:
  static constexpr int kHeads = 9;

  static CCreateCharacterLayer1* node() { return make<CCreateCharacterLayer1>(); }
  CCreateCharacterLayer1();
  ~CCreateCharacterLayer1() override;
  void setName(std::string name) { name_ = std::move(name); }

  void menuItemCallBack(Object* headButton);
  void waitRes(float seconds) { waitCreateCharacter(seconds); }
  // A roulette that chooses for the player, and then creates the role.
  void updateChoose(float);
  void actionCallback();

 private:
  void addStepButtons(Menu* buttons);
  void goToPrevious();
  void roleLoaded() override { enterCity(); }

  std::array<MenuItem*, kHeads> heads_{};
  std::vector<Label*> texts_;  // the name, then the six attributes
  Sprite *portrait_ = nullptr, *selection_ = nullptr;
  bool unloadsSheet_ = true;
  float rouletteDelay_;
  int rouletteStep_ = 0, rouletteStop_;
};

}  // namespace login
