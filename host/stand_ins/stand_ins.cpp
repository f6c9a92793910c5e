/*
 * Answers the engine's requests for the size, the pixels and the words of a picture. They all go
 * through subjectOf, which works a name out once and keeps the result, so that size and painting
 * agree. The rows are read at the first request, and install hands the engine the one Studio that
 * serves the whole program.
 */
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
    const Look& look = subjectOf(name).look;
    return {look.width, look.height};
  }

  Pixels paint(std::string_view name) override { return painted(subjectOf(name)); }

  void drawWords(Painter& painter, std::string_view name, const Rect& area, Colour colour, u8 opacity) override {
    standIns::drawWords(painter, subjectOf(name), area, colour, opacity);
  }

  // Dark inks get a light rim, and those between a dark one, which doesn't show on a dark ground.
  std::optional<Colour> rimOf(Colour ink) override {
    const auto light = [](u8 part) { return part * part / (255.f * 255); };
    // Weighs the squared parts by how bright they look: black gives 0 and gets the light rim, pure
    // green 0.72 and the dark one, white 1 and none.
    const float seen = 0.21f * light(ink.r) + 0.72f * light(ink.g) + 0.07f * light(ink.b);
    if (seen < 0.22f) return Colour{255, 240, 205};
    return seen < 0.8f ? std::optional(Colour{26, 16, 10}) : std::nullopt;
  }

  void expectWindow(std::string_view name) override { windows_.emplace(stemOf(name)); }

  std::set<std::string> unsized;

 private:
  const Subject& subjectOf(std::string_view name) {
    if (auto known = subjects_.find(name); known != subjects_.end()) return known->second;
    if (!rows_) rows_.emplace(files::read(Rows::kFile).value_or(""));
    Look look = rows_->of(name);
    // Has an effect only if expectWindow came before the first request for this name, as later
    // ones get the stored subject.
    if (windows_.contains(stemOf(name))) look.completeFrom(kWindow);
    if (!look.width) {
      unsized.emplace(name);
      look.width = look.height = kGuessedSide;
    }
    return subjects_.try_emplace(std::string(name), name, look).first->second;
  }

  std::optional<Rows> rows_;
  std::map<std::string, Subject, std::less<>> subjects_;
  std::set<std::string, std::less<>> windows_;
};

Studio& studio() {
  // Left undestroyed on purpose: the engine keeps a pointer to it, and unsized returns a reference
  // into it.
  static auto& studio = *new Studio;
  return studio;
}

}  // namespace

void install() { setSupplier(&studio()); }

const std::set<std::string>& unsized() { return studio().unsized; }

}  // namespace standIns
