#pragma once

#include "ui/kit/modal_layer.h"

namespace items {

// Lists the enchants that a piece can get.
class ShowEnchantLayer : public ModalLayer {
 public:
  explicit ShowEnchantLayer(int uid);
  static ShowEnchantLayer* node(int uid) { return make<ShowEnchantLayer>(uid); }
};

}  // namespace items
