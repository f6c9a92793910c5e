#include "host/stand_ins/stand_ins.h"

#include "engine/files.h"
#include "engine/stand_ins.h"
#include "host/stand_ins/painter.h"

namespace standIns {
namespace {

const Look kWindow{.width = 680, .height = 430, .kind = Kind::Panel};
constexpr int kGuessedSide = 48;

class Studio final : public Supplier {
 public:
  Size sizeOf(std::string_view name) override {
    const Look& look = lookOf(name);
    return {look.width, look.height};
  }

  Pixels paint(std::string_view name) override { return painted(name, lookOf(name)); }

  void expectWindow(std::string_view name) override { windows_.emplace(stemOf(name)); }

  std::set<std::string> unsized;

 private:
  const Look& lookOf(std::string_view name) {
    if (auto known = looks_.find(name); known != looks_.end()) return known->second;
    if (!rows_) rows_.emplace(files::read(Rows::kFile).value_or(""));
    Look look = rows_->of(name);
    if (windows_.contains(stemOf(name))) look.completeFrom(kWindow);
    if (!look.width) {
      unsized.emplace(name);
      look.width = look.height = kGuessedSide;
    }
    return looks_[std::string(name)] = look;
  }

  std::optional<Rows> rows_;
  std::map<std::string, Look, std::less<>> looks_;
  std::set<std::string, std::less<>> windows_;
};

Studio& studio() {
  static auto& studio = *new Studio;
  return studio;
}

}  // namespace

void install() { setSupplier(&studio()); }

const std::set<std::string>& unsized() { return studio().unsized; }

}  // namespace standIns
