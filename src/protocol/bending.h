#pragma once

#include "platform/types.h"

namespace Protocol {

// While one exists, it decides what goes on the wire for each field that its thread writes. That is how tests get odd
// answers out of the one layout of a message.
class Bender {
 public:
  Bender();
  Bender(const Bender&) = delete;
  virtual ~Bender();

  // It may change the field too, for a layout that goes on by its value.
  virtual u64 number(void* field, size_t width) = 0;
  virtual size_t count(size_t entries) = 0;
  virtual std::string text(const std::string& text) = 0;
};

}  // namespace Protocol
