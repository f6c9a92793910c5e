// The surface and its context belong to the phone, which takes them away and gives new ones.
#include "host/window/surface.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <dlfcn.h>

#include "engine/label.h"
#include "engine/painter.h"
#include "engine/sprite.h"
#include "support/robot.h"

namespace {

GLint largestSide = 0;  // 0 for the real card's

Pixels plain(int width, int height, Colour colour) {
  Pixels pixels(width, height);
  for (size_t at = 0; at < pixels.bytes.size(); at += 4) {
    std::memcpy(&pixels.bytes[at], std::array<u8, 4>{colour.r, colour.g, colour.b, 255}.data(), 4);
  }
  return pixels;
}

std::vector<u8> shown() {
  director().draw();
  return painter().readPixels().bytes;
}

// A little of everything that lies on the card, and a texture that goes while there is none.
struct Stage {
  Robot r{{.world = false}};
  Label* label = r.scene()->add(make<Label>("三国", 40), {300, 300});
  Sprite* disc = r.scene()->add(Sprite::fromTexture(make<Texture>("disc", plain(60, 60, kRed))), {100, 100});
  Sprite* fleeting = r.scene()->add(Sprite::fromTexture(make<Texture>("fleeting", plain(60, 60, kBlue))), {900, 100});

  Stage() {
    r.scene()->add(disc->greyCopy(), {200, 100});
    r.scene()->add(make<ColourLayer>(kGreen, 128, Size(50, 50)), {80, 80});
  }

  void goOnUnseen() {
    fleeting->removeFromParent();
    label->setText("三国志演义");
    r.frame();
    director().draw();
  }
};

int texturesOnCard() {
  constexpr GLuint kMostNames = 1000;
  int count = 0;
  for (GLuint name = 1; name < kMostNames; ++name) count += glIsTexture(name);
  return count;
}

}  // namespace

// Stands before the driver's own.
extern "C" void glGetIntegerv(GLenum name, GLint* value) {
  static const auto real = reinterpret_cast<decltype(&glGetIntegerv)>(dlsym(RTLD_NEXT, "glGetIntegerv"));
  real(name, value);
  if (name == GL_MAX_TEXTURE_SIZE && largestSide) *value = largestSide;
}

TEST(Surface, TheGameRunsOnWithoutAContextAndIsWholeInTheNext) {
  Stage stage;
  std::optional<Surface> surface(std::in_place, winSize(), false);
  const auto before = shown();
  surface.reset();
  stage.goOnUnseen();
  EXPECT_TRUE(painter().readPixels().bytes.empty());
  surface.emplace(winSize(), false);
  const auto after = shown();
  EXPECT_NE(after, before);
  surface.reset();
  surface.emplace(winSize(), false);
  EXPECT_EQ(shown(), after);
}

TEST(Surface, AContextThatWasOnlyAwayKeepsItsPictures) {
  Stage stage;
  Surface surface(winSize(), false);
  shown();
  SDL_GLContext context = SDL_GL_GetCurrentContext();
  SDL_GL_MakeCurrent(surface.window(), nullptr);
  stage.goOnUnseen();
  SDL_GL_MakeCurrent(surface.window(), context);
  const auto after = shown();
  Surface fresh(winSize(), false);
  EXPECT_EQ(shown(), after);
}

TEST(Surface, PicturesOutOfSightLeaveTheCardAndComeBack) {
  constexpr int kPages = 40;  // of 4 MB
  Stage stage;
  Surface surface(winSize(), false);
  std::vector<Ref<Texture>> album;
  for (int page = 0; page < kPages; ++page) {
    album.emplace_back(make<Texture>("page", Size(1024, 1024), [page] {
      Pixels pixels(1024, 1024);
      std::fill(pixels.bytes.begin(), pixels.bytes.end(), 255 - page);
      return pixels;
    }));
  }
  stage.disc->setTexture(album[0]);
  const auto before = shown();
  for (Texture* page : album) stage.disc->setTexture(page), director().draw();
  director().draw();  // lets go of what the last frame had no room for
  EXPECT_GT(texturesOnCard(), 20);
  EXPECT_LT(texturesOnCard(), 30);
  stage.disc->setTexture(album[0]);
  EXPECT_EQ(shown(), before);
}

TEST(Surface, ItsOwnerMayDrawTooAndHaveProgramsOfItsOwn) {
  Stage stage;
  std::optional<Surface> surface(std::in_place, winSize(), false);
  const auto before = shown();
  EXPECT_FALSE(glIsEnabled(GL_SCISSOR_TEST) || glIsEnabled(GL_BLEND));
  for (GLenum binding : {GL_ARRAY_BUFFER_BINDING, GL_ELEMENT_ARRAY_BUFFER_BINDING}) {
    GLint buffer = 1;
    glGetIntegerv(binding, &buffer);
    EXPECT_EQ(buffer, 0);
  }
  surface.reset();
  surface.emplace(winSize(), false);
  for (int i = 0; i < 9; ++i) glLinkProgram(glCreateProgram());  // one has the name that the game's had before
  EXPECT_EQ(shown(), before);
}

TEST(Surface, WhatItsOwnerLeavesSwitchedOnDoesNotShow) {
  Stage stage;
  Surface surface(winSize(), false);
  const auto before = shown();
  for (GLenum on : {GL_DEPTH_TEST, GL_CULL_FACE, GL_STENCIL_TEST, GL_SCISSOR_TEST}) glEnable(on);
  glDisable(GL_BLEND);
  glScissor(0, 0, 1, 1);
  glViewport(0, 0, 9, 9);
  glColorMask(false, true, false, true);
  glActiveTexture(GL_TEXTURE1);
  glBindBuffer(GL_ARRAY_BUFFER, 0);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
  glUseProgram(0);
  EXPECT_EQ(shown(), before);
  EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
}

TEST(Surface, APictureThatIsTooLargeForTheCardIsShownCoarser) {
  Stage stage;
  stage.label->removeFromParent();
  Pixels halves = plain(101, 40, kRed);
  for (int y = 0; y < 40; ++y) std::fill_n(halves.at(0, y), 50 * 4, 255);
  stage.r.scene()->add(Sprite::fromTexture(make<Texture>("wide", halves)), {600, 400});
  largestSide = 32;
  Surface surface(winSize(), false);
  director().draw();
  const Pixels screen = painter().readPixels();
  const auto at = [&](int x, int y) { return std::vector(screen.at(x, 720 - y), screen.at(x, 720 - y) + 3); };
  EXPECT_EQ(at(560, 400), (std::vector<u8>{255, 255, 255}));
  EXPECT_EQ(at(640, 400), (std::vector<u8>{kRed.r, kRed.g, kRed.b}));
  EXPECT_EQ(glGetError(), GLenum(GL_NO_ERROR));
}
