#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

// Fetches the picture of the automatic trade's settings, and shows nothing.
class CCAutoSeaBusiEnterDialog : public Layer {
 public:
  CCAutoSeaBusiEnterDialog() { withFiles(this, {{"UI/a/a946.png"}}, &CCAutoSeaBusiEnterDialog::resCheckRes); }

  void resCheckRes(bool ok, int) { loaded(this, ok, Fail::Remove); }
};

const Door kDoor = door<CCAutoSeaBusiEnterDialog>("CCAutoSeaBusiEnterDialog");

}  // namespace
}  // namespace sea
