#pragma once

#include "ui/kit/modal_layer.h"

class TextFieldTTFDefaultTest;

namespace guild {

inline constexpr int kFoundingSilver = 2000;

// Gets what was typed, unchecked.
class CreateOk : public virtual Alive {
 public:
  virtual bool createOk(std::string name, std::string declaration) { return true; }  // false if he has to mend it
  virtual void createOk(std::string text) {}

 protected:
  ~CreateOk() = default;
};

// Asks for the name and the declaration of a new guild.
class CreateCropsDialog : public ModalLayer {
 public:
  explicit CreateCropsDialog(CreateOk* receiver = nullptr);
  void menuOnOkCallback(Object* sender);

 private:
  Weak<CreateOk> receiver_;
  TextFieldTTFDefaultTest *name_, *declaration_;
};

// Edits the declaration or the board message.
class ModifyMsgDialog : public ModalLayer {
 public:
  ModifyMsgDialog(CreateOk* receiver, const std::string& captionKey, std::string text);
  void menuOnOkCallback(Object* sender);

 private:
  Weak<CreateOk> receiver_;
  TextFieldTTFDefaultTest* input_;
};

}  // namespace guild
