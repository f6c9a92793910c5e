#include "engine/painter.h"

#include <GLES2/gl2.h>

#include "engine/image_formats.h"
#include "platform/log.h"

namespace {

constexpr size_t kMostCorners = 1 << 16;  // what indices of 16 bits reach
constexpr size_t kRoomForPictures = 96 << 20;

enum Attribute : GLuint { kPlace, kColour, kInTexture };

constexpr char kCornerShader[] = R"(
uniform vec2 pointsPerPixel;
attribute vec2 place, inTexture;
attribute vec4 colour;
varying vec2 spot;
varying vec4 tint;
void main() {
  gl_Position = vec4(place * pointsPerPixel * vec2(1, -1) + vec2(-1, 1), 0, 1);
  spot = inTexture;
  tint = colour;
})";

// Half precision would miss points of large textures.
constexpr char kPointShader[] = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
varying vec2 spot;
varying vec4 tint;
void main() { gl_FragColor = texture2D(picture, spot) * tint; })";

// What the driver has to say against a shader or a program.
std::string complaint(GLuint about, decltype(glGetShaderInfoLog) read) {
  char text[1000] = "";
  read(about, sizeof text, nullptr, text);
  return text;
}

void addShader(GLuint program, GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  GLint compiled = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (!compiled) logError("the graphics driver refuses a shader: %s", complaint(shader, glGetShaderInfoLog).c_str());
  glAttachShader(program, shader);
  glDeleteShader(shader);
}

// 0 without a context.
GLuint makeProgram() {
  const GLuint program = glCreateProgram();
  if (!program) return 0;
  addShader(program, GL_VERTEX_SHADER, kCornerShader);
  addShader(program, GL_FRAGMENT_SHADER, kPointShader);
  glBindAttribLocation(program, kPlace, "place");
  glBindAttribLocation(program, kColour, "colour");
  glBindAttribLocation(program, kInTexture, "inTexture");
  glLinkProgram(program);
  GLint linked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (!linked) logError("the graphics driver refuses the shaders: %s", complaint(program, glGetProgramInfoLog).c_str());
  return program;
}

// Two triangles a quad.
GLuint makeIndices() {
  std::vector<GLushort> indices;
  for (size_t first = 0; first < kMostCorners; first += 4) {
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }
  GLuint buffer = 0;
  glGenBuffers(1, &buffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);
  return buffer;
}

// Sides that are no powers of two need clamped edges.
void upload(GLuint texture, const Pixels& pixels) {
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, pixels.width, pixels.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               pixels.bytes.data());
}

Pixels halved(const Pixels& fine) {
  Pixels coarse(std::max(1, fine.width / 2), std::max(1, fine.height / 2));
  for (int y = 0; y < coarse.height; ++y) {
    const int below = std::min(2 * y + 1, fine.height - 1);
    for (int x = 0; x < coarse.width; ++x) {
      const int right = std::min(2 * x + 1, fine.width - 1);
      const u8* four[] = {fine.at(2 * x, 2 * y), fine.at(right, 2 * y), fine.at(2 * x, below), fine.at(right, below)};
      for (int i = 0; i < 4; ++i) coarse.at(x, y)[i] = (four[0][i] + four[1][i] + four[2][i] + four[3][i]) / 4;
    }
  }
  return coarse;
}

}  // namespace

Painter& painter() {
  static auto& painter = *new Painter;
  return painter;
}

// ---- Shapes

// The corners run: bottom left, bottom right, top right, top left.
void Painter::quad(Texture* texture, const Vec (&inWindow)[4], const Vec (&inTexture)[4], Colour colour, u8 opacity) {
  if (opacity == 0 || (clip() && clip()->empty())) return;
  if (used_ == kMostCorners) send();
  if (!batchOpen_ || texture != batches_.back().texture) {
    batches_.push_back({texture, clip() ? *clip() : Rect({}, window_), used_});
    batchOpen_ = true;
  }
  if (used_ == vertices_.size()) vertices_.resize(used_ + 4);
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
  batches_.back().end = used_;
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
  Vec low(std::round(area.x), std::round(area.y)), high(std::round(area.right()), std::round(area.top()));
  Rect whole(low.x, low.y, high.x - low.x, high.y - low.y);
  clips_.push_back((clip() ? *clip() : Rect({}, window_)).cutWith(whole));
  batchOpen_ = false;
}

void Painter::popClip() {
  if (clips_.empty()) return logError("a clip was popped that nobody pushed");
  clips_.pop_back();
  batchOpen_ = false;
}

// ---- The context. It may go at any time between two frames, and takes all that was made in it along.

void Painter::prepareContext() {
  // In a new context the surface's owner may have made a program to which the old one's name was given.
  drawing_ = glIsProgram(program_) && glGetUniformLocation(program_, "pointsPerPixel") >= 0;
  const GLuint newProgram = drawing_ ? 0 : makeProgram();
  if (!newProgram) return;
  drawing_ = true;
  program_ = newProgram;
  ++generation_;
  dropped_.clear();  // the new context gives out the same names again
  for (auto [texture, held] : std::unordered_map(held_)) {
    if (!texture->decoded_) release(*texture);
  }
  indices_ = makeIndices();
  glGenBuffers(1, &corners_);
  glGenTextures(1, &whitePoint_);
  Pixels white(1, 1);
  std::fill(white.bytes.begin(), white.bytes.end(), 255);
  upload(whitePoint_, white);
}

// All that drawing needs, since the surface's owner may draw too.
void Painter::setState() {
  for (GLenum off : {GL_DEPTH_TEST, GL_STENCIL_TEST, GL_CULL_FACE, GL_SCISSOR_TEST}) glDisable(off);
  glColorMask(true, true, true, true);
  glDepthMask(true);
  glStencilMask(~0u);
  glViewport(0, 0, window_.width, window_.height);
  glClearColor(0, 0, 0, 1);
  // Depth too, though it is not used: what is not cleared, phones fetch from memory in every frame.
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  glEnable(GL_SCISSOR_TEST);
  glEnable(GL_BLEND);
  glBlendEquation(GL_FUNC_ADD);
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

  glUseProgram(program_);
  glUniform2f(glGetUniformLocation(program_, "pointsPerPixel"), 2 / window_.width, 2 / window_.height);
  glUniform1i(glGetUniformLocation(program_, "picture"), 0);
  glActiveTexture(GL_TEXTURE0);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  const auto attribute = [](Attribute which, int numbers, GLenum type, size_t offset) {
    glEnableVertexAttribArray(which);
    glVertexAttribPointer(which, numbers, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  attribute(kPlace, 2, GL_FLOAT, offsetof(Vertex, x));
  attribute(kColour, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, r));
  attribute(kInTexture, 2, GL_FLOAT, offsetof(Vertex, u));
}

// The surface's owner may draw too, and expects neither our clip nor our buffers.
void Painter::clearState() {
  for (GLenum on : {GL_SCISSOR_TEST, GL_BLEND}) glDisable(on);
  for (Attribute ours : {kPlace, kColour, kInTexture}) glDisableVertexAttribArray(ours);
  for (GLenum ours : {GL_ARRAY_BUFFER, GL_ELEMENT_ARRAY_BUFFER}) glBindBuffer(ours, 0);
}

void Painter::beginFrame(Size window) {
  window_ = window;
  transform = {};
  ++frame_;
  prepareContext();
  if (!drawing_) return;
  deleteDropped();
  setState();
}

void Painter::endFrame() {
  send();
  makeRoom();
  if (!drawing_) return;
  deleteDropped();
  clearState();
}

void Painter::deleteDropped() {
  glDeleteTextures(dropped_.size(), dropped_.data());
  dropped_.clear();
}

// One upload for all batches: an upload for each would cost a large scene a tenth of its time.
void Painter::send() {
  if (onBatch) {
    size_t begin = 0;
    for (const Batch& batch : batches_) {
      onBatch(batch.texture, {&vertices_[begin], batch.end - begin});
      begin = batch.end;
    }
  }
  if (drawing_) drawBatches();
  batches_.clear();
  batchOpen_ = false;
  used_ = 0;
}

void Painter::drawBatches() {
  glBufferData(GL_ARRAY_BUFFER, used_ * sizeof(Vertex), vertices_.data(), GL_STREAM_DRAW);
  size_t begin = 0;
  for (const auto& [texture, clip, end] : batches_) {
    const size_t first = std::exchange(begin, end) / 4 * 6, count = end / 4 * 6 - first;
    const GLuint picture = texture ? uploaded(*texture) : whitePoint_;
    if (!picture) continue;
    glBindTexture(GL_TEXTURE_2D, picture);
    glScissor(clip.x, clip.y, clip.width, clip.height);
    glDrawElements(GL_TRIANGLES, count, GL_UNSIGNED_SHORT, reinterpret_cast<const void*>(first * sizeof(GLushort)));
  }
}

// ---- Pictures. Their points lie in the heap from the decoding to the first drawing, and then on the card.

unsigned Painter::uploaded(Texture& texture) {
  if (texture.uploadedTo_ == generation_) {
    if (texture.uploaded_) held_[&texture].lastUse = frame_;
    return texture.uploaded_;
  }
  Pixels pixels = texture.decoded_ ? *std::exchange(texture.decoded_, std::nullopt) : texture.pixels();
  texture.uploadedTo_ = generation_;
  texture.uploaded_ = 0;
  release(texture);
  if (pixels.bytes.empty()) return 0;
  GLint largestSide = 0;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largestSide);
  while (std::max(pixels.width, pixels.height) > std::max(1, largestSide)) pixels = halved(pixels);
  glGenTextures(1, &texture.uploaded_);
  upload(texture.uploaded_, pixels);
  hold(texture, pixels.bytes.size());
  return texture.uploaded_;
}

void Painter::updatePart(Texture& texture, int x, int y, const Pixels& part) {
  if (texture.uploadedTo_ != generation_ || !texture.uploaded_ || part.bytes.empty()) return;
  if (!drawing_) return forget(texture);
  glBindTexture(GL_TEXTURE_2D, texture.uploaded_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.bytes.data());
}

void Painter::keepDecoded(Texture& texture, Pixels pixels) {
  hold(texture, pixels.bytes.size());
  texture.decoded_ = std::move(pixels);
}

void Painter::hold(Texture& texture, size_t bytes) {
  release(texture);
  held_[&texture] = {bytes, frame_};
  heldBytes_ += bytes;
}

void Painter::release(Texture& texture) {
  if (auto known = held_.find(&texture); known != held_.end()) heldBytes_ -= known->second.bytes, held_.erase(known);
}

// Textures also go between frames, when the context may be away.
void Painter::forget(Texture& texture) {
  if (texture.uploadedTo_ == generation_ && texture.uploaded_) dropped_.push_back(texture.uploaded_);
  texture.uploadedTo_ = 0;
  texture.decoded_.reset();
  release(texture);
}

// What has been out of sight for longest goes first. It is decoded again when it is drawn again.
void Painter::makeRoom() {
  if (heldBytes_ <= kRoomForPictures) return;
  std::multimap<u64, Texture*> unseen;
  for (auto& [texture, held] : held_) {
    if (held.lastUse != frame_) unseen.emplace(held.lastUse, texture);
  }
  for (auto next = unseen.begin(); next != unseen.end() && heldBytes_ > kRoomForPictures; ++next) {
    forget(*next->second);
  }
}

Pixels Painter::readPixels() {
  if (!drawing_) return {};
  Pixels pixels(window_.width, window_.height);
  std::vector<u8> fromBelow(pixels.bytes.size());
  glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, fromBelow.data());
  const size_t row = pixels.width * 4;
  for (int y = 0; y < pixels.height; ++y) {
    std::memcpy(pixels.at(0, y), &fromBelow[(pixels.height - 1 - y) * row], row);
  }
  for (size_t alpha = 3; alpha < pixels.bytes.size(); alpha += 4) pixels.bytes[alpha] = 255;
  return pixels;
}

bool Painter::savePicture(const std::string& path) {
  Pixels pixels = readPixels();
  return !pixels.bytes.empty() && savePng(pixels, path);
}
