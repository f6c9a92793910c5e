#pragma once

#include "engine/layer.h"

namespace login {

// Where an account without a role makes its first one.
class CCreateCharacterScene : public Scene {
 public:
  static CCreateCharacterScene* node();

  void resCheckResreateCharacter(bool ok, int code);

 private:
  void checkFiles();
};

}  // namespace login
