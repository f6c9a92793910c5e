#pragma once

#include "engine/texture.h"

// While files::standIns() is on, whoever hosts the library may supply pictures in the place of missing ones.
namespace standIns {

class Supplier {
 public:
  virtual Size sizeOf(std::string_view name) = 0;
  virtual Pixels paint(std::string_view name) = 0;
  virtual void expectWindow(std::string_view name) = 0;

 protected:
  ~Supplier() = default;
};

void setSupplier(Supplier* supplier);
Supplier* supplier();  // null while stand-ins are off

// Before a window's background is loaded: its name does not tell it from a small plate.
void expectWindow(std::string_view name);

}  // namespace standIns
