#include "engine/painter.h"

#include <SDL.h>

#include "engine/image_formats.h"
#include "platform/log.h"

Painter& painter() {
  static auto& painter = *new Painter;
  return painter;
}

// ---- Shapes

// The corners run: bottom left, bottom right, top right, top left.
void Painter::quad(Texture* texture, const Vec (&inWindow)[4], const Vec (&inTexture)[4], Colour colour, u8 opacity) {
  if (opacity == 0) return;
  if (texture != batchTexture_) flush(), batchTexture_ = texture;
  if (used_ == vertices_.size()) {
    for (int corner : {0, 1, 2, 0, 2, 3}) indices_.push_back(used_ + corner);
    vertices_.resize(used_ + 4);
  }
  Vec perPoint = texture ? Vec(1 / texture->size_.width, 1 / texture->size_.height) : Vec{};
  for (int i = 0; i < 4; ++i) {
    Vec uv = inTexture[i] * perPoint;
    vertices_[used_++] = {inWindow[i].x,
                          window_.height - inWindow[i].y,
                          colour.r,
                          colour.g,
                          colour.b,
                          opacity,
                          std::clamp(uv.x, 0.f, 1.f),
                          std::clamp(uv.y, 0.f, 1.f)};
  }
}

void Painter::quad(Texture* texture, const Rect& target, const Vec (&inTexture)[4], Colour colour, u8 opacity) {
  Vec origin = transform(target.origin());
  Vec across = Vec(transform.a, transform.b) * target.width, up = Vec(transform.c, transform.d) * target.height;
  quad(texture, {origin, origin + across, origin + across + up, origin + up}, inTexture, colour, opacity);
}

void Painter::picture(Texture& texture, const Rect& s, const Rect& target, Colour colour, u8 opacity) {
  quad(&texture, target, {{s.x, s.top()}, {s.right(), s.top()}, {s.right(), s.y}, {s.x, s.y}}, colour, opacity);
}

void Painter::picture(const SpriteFrame& frame, const Rect& source, const Rect& target, Colour colour, u8 opacity) {
  if (!frame.texture) return;
  // What there is of the picture: not the trimmed margins, and nothing beyond the texture.
  Rect there = frame.trimmedArea();
  Vec room = frame.texture->size_.corner() - frame.rect.origin();
  if (frame.rotated) {
    there = there.cutWith({there.x, there.top() - room.x, room.y, room.x});
  } else {
    there.width = std::min(there.width, room.x), there.height = std::min(there.height, room.y);
  }
  Rect s = source.cutWith(there);
  if (s.empty()) return;
  Vec scale(target.width / source.width, target.height / source.height);
  Rect shown(target.x + (s.x - source.x) * scale.x, target.y + (source.top() - s.top()) * scale.y, s.width * scale.x,
             s.height * scale.y);
  Vec topLeft = frame.inTexture(s.origin());
  Vec across = frame.rotated ? Vec(0, s.width) : Vec(s.width, 0);
  Vec down = frame.rotated ? Vec(-s.height, 0) : Vec(0, s.height);
  quad(frame.texture, shown, {topLeft + down, topLeft + down + across, topLeft + across, topLeft}, colour, opacity);
}

void Painter::triangle(Texture* texture, const Corner (&c)[3], Colour colour, u8 opacity) {
  quad(texture, {transform(c[0].at), transform(c[1].at), transform(c[2].at), transform(c[2].at)},
       {c[0].inTexture, c[1].inTexture, c[2].inTexture, c[2].inTexture}, colour, opacity);
}

void Painter::fill(const Rect& rect, Colour colour, u8 opacity) { quad(nullptr, rect, {}, colour, opacity); }

void Painter::line(Vec from, Vec to, float width, Colour colour, u8 opacity) {
  from = transform(from), to = transform(to);
  if (from == to) return;
  Vec along = (to - from) * (width / 2 / (to - from).length()), side(-along.y, along.x);
  from -= along, to += along;
  quad(nullptr, {from - side, to - side, to + side, from + side}, {}, colour, opacity);
}

void Painter::outline(std::span<const Vec> points, float width, Colour colour, u8 opacity) {
  for (size_t i = 0; i < points.size(); ++i) line(points[i], points[(i + 1) % points.size()], width, colour, opacity);
}

void Painter::circle(Vec centre, float radius, int segments, float width, Colour colour, u8 opacity) {
  std::vector<Vec> points;
  for (int i = 0; i < segments; ++i) {
    double angle = 2 * M_PI * i / segments;
    points.push_back(centre + Vec(std::cos(angle), std::sin(angle)) * radius);
  }
  outline(points, width, colour, opacity);
}

// ---- Clips

void Painter::pushClip(const Rect& area) {
  flush();
  Vec low(std::round(area.x), std::round(area.y)), high(std::round(area.right()), std::round(area.top()));
  Rect whole(low.x, low.y, high.x - low.x, high.y - low.y);
  clips_.push_back((clip() ? *clip() : Rect({}, window_)).cutWith(whole));
  applyClip();
}

void Painter::popClip() {
  if (clips_.empty()) return logError("a clip was popped that nobody pushed");
  flush();
  clips_.pop_back();
  applyClip();
}

void Painter::applyClip() {
  if (!renderer_) return;
  if (!clip() || clip()->empty()) return void(SDL_RenderSetClipRect(renderer_, nullptr));
  SDL_Rect fromTop{int(clip()->x), int(window_.height - clip()->top()), int(clip()->width), int(clip()->height)};
  SDL_RenderSetClipRect(renderer_, &fromTop);
}

// ---- The renderer

void Painter::flush() {
  int count = std::exchange(used_, 0);
  if (count == 0 || (clip() && clip()->empty())) return;
  if (onBatch) onBatch(batchTexture_, {vertices_.data(), size_t(count)});
  if (!renderer_) return;
  SDL_Texture* texture = batchTexture_ ? uploaded(*batchTexture_) : nullptr;
  if (batchTexture_ && !texture) return;
  const Vertex& first = vertices_.front();
  SDL_RenderGeometryRaw(renderer_, texture, &first.x, sizeof(Vertex), reinterpret_cast<const SDL_Color*>(&first.r),
                        sizeof(Vertex), &first.u, sizeof(Vertex), count, indices_.data(), count / 4 * 6, sizeof(int));
}

SDL_Texture* Painter::uploaded(Texture& texture) {
  if (texture.uploadedTo_ == generation_ || !renderer_) return texture.uploaded_;
  Pixels pixels = texture.decoded_ ? *std::exchange(texture.decoded_, std::nullopt) : texture.pixels();
  texture.uploadedTo_ = generation_;
  texture.uploaded_ =
      SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height);
  if (!texture.uploaded_) return nullptr;
  SDL_UpdateTexture(texture.uploaded_, nullptr, pixels.bytes.data(), pixels.width * 4);
  SDL_SetTextureBlendMode(texture.uploaded_, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(texture.uploaded_, SDL_ScaleModeLinear);
  return texture.uploaded_;
}

void Painter::updatePart(Texture& texture, int x, int y, const Pixels& part) {
  if (texture.uploadedTo_ != generation_ || !texture.uploaded_ || part.bytes.empty()) return;
  SDL_Rect area{x, y, part.width, part.height};
  SDL_UpdateTexture(texture.uploaded_, &area, part.bytes.data(), part.width * 4);
}

void Painter::forget(Texture& texture) {
  if (texture.uploadedTo_ == generation_ && texture.uploaded_) SDL_DestroyTexture(texture.uploaded_);
}

void Painter::attach(SDL_Renderer* renderer) {
  renderer_ = renderer;
  ++generation_;
}

bool Painter::openRenderer(Size size, bool shown) {
  if (!shown) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  SDL_Window* window = nullptr;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width, size.height,
                              shown ? 0 : SDL_WINDOW_HIDDEN);
  }
  attach(window ? SDL_CreateRenderer(window, -1, shown ? SDL_RENDERER_PRESENTVSYNC : 0) : nullptr);
  if (!renderer_) logInfo("no renderer: %s", SDL_GetError());
  return renderer_;
}

void Painter::beginFrame(Size window) {
  window_ = window;
  transform = {};
  if (!renderer_) return;
  SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
  SDL_RenderClear(renderer_);
  SDL_SetRenderDrawBlendMode(renderer_, SDL_BLENDMODE_BLEND);
}

void Painter::endFrame() {
  flush();
  batchTexture_ = nullptr;
}

Pixels Painter::readPixels() {
  Pixels pixels(window_.width, window_.height);
  SDL_Rect all{0, 0, pixels.width, pixels.height};
  if (!renderer_ || SDL_RenderReadPixels(renderer_, &all, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(), all.w * 4)) {
    return {};
  }
  for (size_t alpha = 3; alpha < pixels.bytes.size(); alpha += 4) pixels.bytes[alpha] = 255;
  return pixels;
}

bool Painter::savePicture(const std::string& path) {
  Pixels pixels = readPixels();
  return !pixels.bytes.empty() && savePng(pixels, path);
}
