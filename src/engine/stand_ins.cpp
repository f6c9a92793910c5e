/*
 * Keeps the host's one supplier, which it does not own, and hands it out only while
 * files::standIns() is on.
 */
#include "engine/stand_ins.h"

#include "engine/files.h"

namespace standIns {

static Supplier* installed = nullptr;

void setSupplier(Supplier* supplier) { installed = supplier; }

Supplier* supplier() { return files::standIns() ? installed : nullptr; }

void expectWindow(std::string_view name) {
  if (supplier()) supplier()->expectWindow(name);
}

}  // namespace standIns
