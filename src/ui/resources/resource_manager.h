#pragma once

#include "engine/sprite.h"

struct Plist;

// Hands out sprites and frames for pictures that may not be on the device yet: a placeholder at first, into which the
// real picture is put when it has been downloaded.
class CCReourceManager : public Object {
 public:
  using Text = const std::string&;
  static constexpr const char* kStandByPicture = "d756.png";

  static inline CCReourceManager* m_resourceManager = nullptr;
  static CCReourceManager* sharedReourceManager();
  static void releaseManager();

  // Never null. Without a placeholder the sprite is empty meanwhile. If it has a size and is not scaled, the real
  // picture is scaled to that size.
  Sprite* spriteWithFile(Text path, const char* placeholder = nullptr, bool placeholderIsFrame = true,
                         const char* maskPath = nullptr, int maskOffset = 0);
  // The same; a button that has the sprite as a look keeps its own size when the picture arrives.
  Sprite* spriteWithFileExt(Text path, const char* placeholder = nullptr, bool placeholderIsFrame = true,
                            const char* maskPath = nullptr, int maskOffset = 0);
  // A platform friend's picture, 110 x 110.
  Sprite* spriteWithFileKakao(Text path, Size unused, Text remoteAddress, Text defaultPath);
  void spriteChangeFile(Sprite* sprite, Text path, const char* placeholder = nullptr, bool placeholderIsFrame = true);
  // The sprite as seen through the mask, moved down by `offset`; the sprite itself if the mask is missing.
  Sprite* createMaskedSprite(Sprite* sprite, Text maskPath, int offset);

  // While a sheet's texture is being fetched its frames are blank, but have their sizes.
  void addSpriteFramesWithFile(Text plistPath);
  void removeSpriteFramesFromFile(Text plistPath);
  void removeMySpriteFramesFromFile(Text plistPath);  // only the blank frames
  // An unknown name is reported to the player and gives null.
  SpriteFrame* spriteFrameByName(Text name);
  Sprite* spriteWithSpriteFrameName(Text name) { return spriteWithSpriteFrame(spriteFrameByName(name)); }
  Sprite* spriteWithSpriteFrame(SpriteFrame* frame) { return frame ? make<Sprite>(frame) : nullptr; }
  static std::string valueForKey(std::string_view key, const Plist* dictionary);

  // Features set the time to 0 when a battle starts; their buttons refuse another for a moment.
  static inline float s_waitBattleTime = 4;
  static bool getIsCanBattle();

  void replaceRes(float seconds);
  void replaceSpriteFrames(float);
  void replacePlist(float);

 private:
  struct Waiting {
    Weak<Sprite> sprite;
    std::string maskPath;
    int maskOffset = 0;
  };

  CCReourceManager();
  void await(Text path, Text remote, Waiting waiting);
  void swapIn(const Waiting& waiting, Text path);

  std::map<std::string, std::vector<Waiting>> waitingSprites_;  // by path
  std::set<std::string> keepsMenuSize_, engineLoadedSheets_;
  std::vector<std::string> pendingSheets_;
  std::map<std::string, Ref<SpriteFrame>> placeholderFrames_;
  std::map<std::string, std::vector<Weak<SpriteFrame>>> handedOut_;
  Ref<Texture> placeholderTexture_;
};

inline CCReourceManager& resources() { return *CCReourceManager::sharedReourceManager(); }
