#include "ui/kit/catalogue.h"

namespace daily {
namespace {

// Marks a scene whose HUD offers the target tasks. It shows nothing: the button stays the HUD's.
class TargetTaskControl : public Layer {};

const Door kDoor = door<TargetTaskControl>("TargetTaskControl");

}  // namespace
}  // namespace daily
