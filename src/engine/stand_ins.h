#pragma once

#include "engine/texture.h"

class Painter;

// While files::standIns() is on, whoever hosts the library may supply pictures in the place of missing ones.
namespace standIns {

class Supplier {
 public:
  virtual Size sizeOf(std::string_view name) = 0;
  virtual Pixels paint(std::string_view name) = 0;  // may be finer than its size
  virtual void drawWords(Painter& painter, std::string_view name, const Rect& area, Colour colour, u8 opacity) = 0;
  virtual void expectWindow(std::string_view name) = 0;
  // For texts whose own colour would be lost on stand-ins, which are darker than the art.
  virtual std::optional<Colour> rimOf(Colour ink) = 0;

 protected:
  ~Supplier() = default;
};

void setSupplier(Supplier* supplier);
Supplier* supplier();  // null while stand-ins are off

// A copy that was worked out from a stand-in keeps its words.
void markAsOne(Texture& copy);

// Before a window's background is loaded: its name does not tell it from a small plate.
void expectWindow(std::string_view name);

}  // namespace standIns
