#pragma once

#include "config/xml_data.h"
#include "ui/kit/pieces.h"

namespace generals {

inline constexpr Colour kHandbookGreen{31, 237, 74};

// A formation's generals side by side at height `y`; with a menu on the row they are its buttons, tagged with their
// ids.
void addFormationHeads(Node* row, XmlRecord formation, float y, Menu* menu = nullptr, TapCallback tap = {});
void addFormationLevel(Node* row, XmlRecord formation, Vec captionAt);

// The handbook's second page: the formations recommended for the player's country.
class CCNewHandBookFormationLayer : public Layer {
 public:
  CCNewHandBookFormationLayer() { m_init(); }

  static XmlRecord GetFormations();
  void setShown(bool shown);
  void GeneralCallBack(Object* sender);
  void IntroduceCallBack(Object* sender);
  void EvaluateCallBack(Object* sender);

 private:
  void m_init();
  Node* CreateFormationItem(XmlRecord formation);

  Node* list_ = nullptr;
};

}  // namespace generals
