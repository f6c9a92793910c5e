#pragma once

#include "engine/geometry.h"
#include "engine/texture.h"

// Draws what nodes show with OpenGL ES 2, into whichever context is current on the thread that runs the frames. It
// presents nothing: that is up to the surface's owner. Without a context it draws nothing, and once there is one, also
// after the last one was lost, the next frame is whole.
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

  // ---- For the frame loop.
  void beginFrame(Size window);
  void endFrame();

  // What the last frame has drawn; empty without a context.
  Pixels readPixels();
  bool savePicture(const std::string& pngPath);

  // Tests and benches: told of every run of one texture and one clip before it is drawn, also without a context.
  struct Vertex {
    float x, y;  // window pixels from the top left
    u8 r, g, b, a;
    float u, v;
  };
  std::function<void(Texture*, std::span<Vertex> quads)> onBatch;

  // ---- For textures. Beyond 96 MB, pictures that are not on the screen leave the memory until they are drawn again.
  unsigned uploaded(Texture& texture);  // its name on the graphics card; 0 if it has no pixels
  void updatePart(Texture& texture, int x, int y, const Pixels& part);
  void keepDecoded(Texture& texture, Pixels pixels);  // for its first drawing
  void forget(Texture& texture);

 private:
  // Corners from the end of the batch before to `end`.
  struct Batch {
    Ref<Texture> texture;
    Rect clip;
    size_t end;
  };

  void quad(Texture* texture, const Vec (&inWindow)[4], const Vec (&inTexture)[4], Colour colour, u8 opacity);
  void quad(Texture* texture, const Rect& target, const Vec (&inTexture)[4], Colour colour, u8 opacity);
  void send();
  void drawBatches();
  void prepareContext();
  void setState();
  void clearState();
  void hold(Texture& texture, size_t bytes);
  void release(Texture& texture);
  void deleteDropped();
  void makeRoom();

  unsigned program_ = 0, whitePoint_ = 0, corners_ = 0, indices_ = 0;  // names in the context
  bool drawing_ = false;                                               // there is a context in this frame
  int generation_ = 0;  // of the context: textures uploaded to an earlier one are gone
  std::vector<unsigned> dropped_;
  struct Held {
    size_t bytes;
    u64 lastUse;  // in which frame
  };
  std::unordered_map<Texture*, Held> held_;  // the pictures whose points are in memory
  size_t heldBytes_ = 0;
  u64 frame_ = 0;
  Size window_;
  std::vector<Rect> clips_;
  std::vector<Vertex> vertices_;
  size_t used_ = 0;
  std::vector<Batch> batches_;
  bool batchOpen_ = false;
};

Painter& painter();
