#include "frame.h"

#include <GLES2/gl2.h>
#include <malloc.h>

#include "bench.h"
#include "engine/director.h"
#include "engine/painter.h"
#include "host/window/surface.h"

namespace bench {
namespace {

constexpr int kRuns = 200;
// No animation ends and no scene changes during all the runs.
constexpr double kInstant = 1e-6;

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
  ensureSurface(winSize());
}

void oneFrame() { director().frame(kInstant), glFinish(); }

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
  glFinish();
  painter().onBatch = nullptr;
  return textures;
}

std::pair<double, double> frameAndQuads(int runs) {
  constexpr size_t kMostCorners = 1 << 16;
  struct Upload {
    std::vector<Painter::Vertex> corners;
    std::vector<std::pair<Ref<Texture>, size_t>> batches;  // with the number of their corners
  };
  prepare();
  GLint cornerBuffer = 0, indexBuffer = 0;
  const Ref<Texture> white = make<Texture>("white", Pixels(1, 1));
  std::vector<Upload> uploads(1);
  painter().onBatch = [&](Texture* texture, std::span<Painter::Vertex> corners) {
    shrink(corners);
    glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &cornerBuffer);
    glGetIntegerv(GL_ELEMENT_ARRAY_BUFFER_BINDING, &indexBuffer);
    if (uploads.back().corners.size() + corners.size() > kMostCorners) uploads.emplace_back();
    uploads.back().corners.insert(uploads.back().corners.end(), corners.begin(), corners.end());
    uploads.back().batches.emplace_back(texture ? texture : white.get(), corners.size());
  };
  oneFrame();

  // The painter's program and the layout of its corners are still in place.
  auto directly = [&] {
    glBindBuffer(GL_ARRAY_BUFFER, cornerBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    for (GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
    for (GLenum on : {GL_SCISSOR_TEST, GL_BLEND}) glEnable(on);
    glScissor(0, 0, winSize().width, winSize().height);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    for (auto& [corners, batches] : uploads) {
      glBufferData(GL_ARRAY_BUFFER, corners.size() * sizeof corners[0], corners.data(), GL_STREAM_DRAW);
      size_t first = 0;
      for (auto& [texture, count] : batches) {
        glBindTexture(GL_TEXTURE_2D, painter().uploaded(*texture));
        glDrawElements(GL_TRIANGLES, count / 4 * 6, GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(first / 4 * 6 * sizeof(GLushort)));
        first += count;
      }
    }
    glFinish();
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
