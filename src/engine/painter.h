#pragma once

#include "engine/geometry.h"
#include "engine/texture.h"

struct SDL_Renderer;

// Collects what nodes draw and hands it to the renderer, one batch for each run of the same texture.
// Points are those of the node being drawn.
class Painter {
 public:
  struct Corner {
    Vec at;
    Vec inTexture;  // in texture points from its top left
  };

  // ---- For nodes.
  // `source` is in texture points from the top left; `target` may have a negative side to mirror.
  void picture(Texture& texture, const Rect& source, const Rect& target, Colour colour, u8 opacity);
  // The part `source` (from the top left) of the frame's upright, untrimmed picture.
  void picture(const SpriteFrame& frame, const Rect& source, const Rect& target, Colour colour, u8 opacity);
  void triangle(Texture* texture, const Corner (&corners)[3], Colour colour, u8 opacity);
  void fill(const Rect& rect, Colour colour, u8 opacity = 255);
  void line(Vec from, Vec to, float widthInPixels, Colour colour, u8 opacity = 255);
  void outline(std::span<const Vec> points, float widthInPixels, Colour colour, u8 opacity = 255);  // closed
  void circle(Vec centre, float radius, int segments, float widthInPixels, Colour colour, u8 opacity = 255);

  // In window pixels from the bottom left. An inner clip is cut with the outer. Most nodes override Node::clipRect.
  void pushClip(const Rect& window);
  void popClip();
  const Rect* clip() const { return clips_.empty() ? nullptr : &clips_.back(); }

  Transform transform;  // from the node being drawn to the window

  // ---- For whoever owns the window.
  void attach(SDL_Renderer* renderer);  // null before the renderer is destroyed
  // Opens a window with an OpenGL ES 2 renderer and attaches that. One that is not `shown` needs no display.
  bool openRenderer(Size size, bool shown = false);
  bool attached() const { return renderer_; }
  SDL_Renderer* renderer() const { return renderer_; }
  void beginFrame(Size window);
  void endFrame();
  Pixels readPixels();
  bool savePicture(const std::string& pngPath);

  // Tests and benches: told of every batch as it goes out, also without a renderer.
  struct Vertex {
    float x, y;  // window pixels from the top left
    u8 r, g, b, a;
    float u, v;
  };
  std::function<void(Texture*, std::span<Vertex> quads)> onBatch;

  SDL_Texture* uploaded(Texture& texture);
  void updatePart(Texture& texture, int x, int y, const Pixels& part);
  void forget(Texture& texture);

 private:
  void quad(Texture* texture, const Vec (&inWindow)[4], const Vec (&inTexture)[4], Colour colour, u8 opacity);
  void quad(Texture* texture, const Rect& target, const Vec (&inTexture)[4], Colour colour, u8 opacity);
  void flush();
  void applyClip();

  SDL_Renderer* renderer_ = nullptr;
  int generation_ = 0;  // of the renderer: textures uploaded to an earlier one are gone
  Size window_;
  std::vector<Rect> clips_;
  std::vector<Vertex> vertices_;
  std::vector<int> indices_;
  size_t used_ = 0;
  Ref<Texture> batchTexture_;
};

Painter& painter();
