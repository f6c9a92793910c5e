#include "frame.h"

#include <SDL.h>
#include <malloc.h>

#include "bench.h"
#include "engine/director.h"
#include "engine/painter.h"

namespace bench {
namespace {

constexpr int kRuns = 200;
// No animation ends and no scene changes during all the runs.
constexpr double kInstant = 1e-6;

// Reading a pixel back waits until the renderer has really drawn.
void finish() {
  SDL_Rect one{0, 0, 1, 1};
  u32 pixel;
  SDL_RenderReadPixels(painter().renderer(), &one, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
}

void shrink(std::span<Painter::Vertex> corners) {
  for (size_t i = 0; i < corners.size(); i += 4) {
    float x = corners[i].x, y = corners[i].y;
    corners[i + 1].x = corners[i + 2].x = x + 2, corners[i + 3].x = x;
    corners[i + 2].y = corners[i + 3].y = y - 2, corners[i + 1].y = y;
  }
}

void prepare() {
  // A software driver takes megabytes for each frame and frees them. Whether the allocator hands them back to the
  // system every time depends on what lies above them, and would drown what is measured.
  mallopt(M_TRIM_THRESHOLD, 256 << 20);
  // The software driver's own threads would work unseen by this thread's clock.
  setenv("LP_NUM_THREADS", "0", true);
  if (!painter().attached()) painter().openRenderer(winSize());
}

void oneFrame() { director().frame(kInstant), finish(); }

void shrinkBatch(Texture*, std::span<Painter::Vertex> corners) { shrink(corners); }

}  // namespace

double frameSeconds() {
  prepare();
  painter().onBatch = shrinkBatch;
  const double best = seconds(oneFrame, kRuns);
  painter().onBatch = nullptr;
  return best;
}

std::vector<Ref<Texture>> drawShrunk() {
  prepare();
  std::vector<Ref<Texture>> textures;
  painter().onBatch = [&](Texture* texture, std::span<Painter::Vertex> corners) {
    shrink(corners);
    textures.emplace_back(texture);
  };
  director().draw();
  finish();
  painter().onBatch = nullptr;
  return textures;
}

std::pair<double, double> frameAndQuads(int runs) {
  prepare();
  std::vector<std::pair<Ref<Texture>, std::vector<Painter::Vertex>>> batches;
  std::vector<int> indices;
  painter().onBatch = [&](Texture* texture, std::span<Painter::Vertex> corners) {
    shrink(corners);
    batches.emplace_back(texture, std::vector(corners.begin(), corners.end()));
    for (size_t first = indices.size() / 6 * 4; first < corners.size(); first += 4) {
      for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    }
  };
  oneFrame();

  static_assert(sizeof(Painter::Vertex) == sizeof(SDL_Vertex));
  auto directly = [&] {
    SDL_RenderClear(painter().renderer());
    for (auto& [texture, corners] : batches) {
      SDL_RenderGeometry(painter().renderer(), texture ? painter().uploaded(*texture) : nullptr,
                         reinterpret_cast<SDL_Vertex*>(corners.data()), corners.size(), indices.data(),
                         corners.size() / 4 * 6);
    }
    finish();
  };
  painter().onBatch = shrinkBatch;
  const auto times = inTurns(oneFrame, directly, runs);
  painter().onBatch = nullptr;
  return times;
}

void frameAgainstQuads(const char* name) {
  const auto [frame, quads] = frameAndQuads(kRuns);
  ratio(name, frame, quads, kMostFrameToQuads);
}

}  // namespace bench
