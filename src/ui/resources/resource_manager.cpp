/*
 * Gives callers a sprite or frame at once even when its picture is not on the device, and puts the
 * real picture into that same object after the download. Single pictures wait in waitingSprites_
 * under their path. Sheets wait in pendingSheets_, with their blank frames in placeholderFrames_
 * and the ones given to callers in handedOut_. Three timers set up in the constructor ask GetFile
 * for the state of the files and do the swapping. A sheet has to be added before its frames are
 * asked for by name.
 */
#include "ui/resources/resource_manager.h"

#include "engine/director.h"
#include "engine/plist.h"
#include "platform/log.h"
#include "ui/resources/get_file.h"
#include "ui/widgets/builders.h"

namespace {

constexpr float kSwapSeconds = 0.7f;
constexpr float kBattleGap = 1.7f, kBattleTimeAtRest = 4, kBattleTimeLimit = 10;
constexpr int kNewestSheetFormat = 3;
constexpr Size kFriendPictureSize{110, 110};

Sprite* pictureOrEmpty(const char* name, bool isFrame) {
  if (!name || !*name) return make<Sprite>();
  return frameOrFile(name, isFrame);
}

// Of a file that is there. One that can't be loaded is deleted, to be fetched again next time.
Sprite* loadOrDiscard(const std::string& path) {
  Sprite* sprite = Sprite::fromFile(path);
  if (!sprite) GetFile::discard(path);
  return sprite;
}

}  // namespace

CCReourceManager::CCReourceManager() : placeholderTexture_(textures::load("spriteBackTemp.pvr.ccz")) {
  // Blank frames are built on this texture, so a blank one of 1 x 1 takes its place when the file
  // can't be loaded.
  if (!placeholderTexture_) placeholderTexture_ = make<Texture>("blank", Pixels(1, 1));
  scheduler().schedule(this, &CCReourceManager::replaceRes, kSwapSeconds);
  scheduler().schedule(this, &CCReourceManager::replaceSpriteFrames, kSwapSeconds);
  scheduler().schedule(this, &CCReourceManager::replacePlist, kSwapSeconds);
}

CCReourceManager* CCReourceManager::sharedReourceManager() {
  if (!m_resourceManager) m_resourceManager = new CCReourceManager;
  return m_resourceManager;
}

void CCReourceManager::releaseManager() {
  // The pointer is null before the release runs, so a later call of sharedReourceManager makes a
  // new manager rather than reaching the old one.
  if (m_resourceManager) std::exchange(m_resourceManager, nullptr)->release();
}

bool CCReourceManager::getIsCanBattle() {
  sharedReourceManager();  // whose timer moves the time on
  // After a reset to 0, ticks that come on time bring the value to 0.7, 1.4 and 2.1, so the answer
  // turns true at the third.
  return s_waitBattleTime > kBattleGap;
}

Sprite* CCReourceManager::spriteWithFile(Text path, const char* placeholder, bool placeholderIsFrame,
                                         const char* maskPath, int maskOffset) {
  std::string mask = maskPath ? maskPath : "";
  auto masked = [&](Sprite* sprite) { return createMaskedSprite(sprite, mask, maskOffset); };
  // The stand-by picture is neither looked up as a download nor awaited; it is shown straight from
  // the frames or files.
  if (path == kStandByPicture) return masked(pictureOrEmpty(kStandByPicture, placeholderIsFrame));

  bool present = GetFile::FileExist(path);
  if (Sprite* real = present ? loadOrDiscard(path) : nullptr) return masked(real);
  Sprite* sprite = masked(pictureOrEmpty(placeholder, placeholderIsFrame));
  // The sprite that waits is the masked one, which is also the one returned. Mask and offset are
  // kept with it because the real picture has to be masked again in swapIn.
  if (!present) await(path, path, {sprite, mask, maskOffset});
  return sprite;
}

Sprite* CCReourceManager::spriteWithFileExt(Text path, const char* placeholder, bool placeholderIsFrame,
                                            const char* maskPath, int maskOffset) {
  // The mark belongs to the path and not to the sprite, so it also holds for sprites that
  // spriteWithFile made for the same path.
  keepsMenuSize_.insert(path);
  return spriteWithFile(path, placeholder, placeholderIsFrame, maskPath, maskOffset);
}

Sprite* CCReourceManager::spriteWithFileKakao(Text path, Size, Text remoteAddress, Text defaultPath) {
  if (path == defaultPath) return fileOrEmpty(defaultPath);
  bool present = GetFile::FileExist(path);
  if (Sprite* real = present ? loadOrDiscard(path) : nullptr) {
    real->stretchTo(kFriendPictureSize);
    return real;
  }
  Sprite* sprite = fileOrEmpty(defaultPath);
  // swapIn fits the arriving picture to the size the sprite has by then. An empty sprite has none,
  // so it gets 110 x 110 here; otherwise the size of the default picture decides.
  if (!sprite->frame()) sprite->setContentSize(kFriendPictureSize);
  if (!present) await(path, remoteAddress, {sprite});
  return sprite;
}

void CCReourceManager::spriteChangeFile(Sprite* sprite, Text path, const char* placeholder, bool placeholderIsFrame) {
  if (!sprite) return;
  // A picture that it was still waiting for must not come in over this one.
  for (auto& [awaited, sprites] : waitingSprites_) {
    std::erase_if(sprites, [&](const Waiting& waiting) { return waiting.sprite == sprite; });
  }
  bool present = GetFile::FileExist(path);
  if (Sprite* real = present ? loadOrDiscard(path) : nullptr) return sprite->setFrame(real->frame());
  // If there is no placeholder either, the sprite keeps the picture it had until the new one
  // arrives.
  if (SpriteFrame* standBy = pictureOrEmpty(placeholder, placeholderIsFrame)->frame()) sprite->setFrame(standBy);
  if (!present) await(path, path, {sprite});
}

Sprite* CCReourceManager::createMaskedSprite(Sprite* sprite, Text maskPath, int offset) {
  // A null sprite, one without a frame, an empty mask path and a mask that can't be loaded all
  // lead to the sprite coming back unchanged.
  Sprite* mask = sprite && sprite->frame() && !maskPath.empty() ? Sprite::fromFile(maskPath) : nullptr;
  return mask ? sprite->maskedCopy(*mask, {0, -offset}) : sprite;
}

void CCReourceManager::await(Text path, Text remote, Waiting waiting) {
  waitingSprites_[path].push_back(std::move(waiting));
  GetFile::DownloadFile(path, remote);
}

void CCReourceManager::replaceRes(float seconds) {
  // Past 10 the time falls back to 4, which is still above the gap of 1.7, so it stays bounded
  // without locking the battle buttons again.
  s_waitBattleTime = s_waitBattleTime > kBattleTimeLimit ? kBattleTimeAtRest : s_waitBattleTime + seconds;
  std::erase_if(waitingSprites_, [this](auto& entry) {
    auto& [path, sprites] = entry;
    GetFile::State state = GetFile::state(path);
    if (state == GetFile::kPresent) {
      for (const Waiting& waiting : sprites) swapIn(waiting, path);
    }
    // An entry goes as soon as its file is no longer queued, failed ones included. Their sprites
    // then keep the placeholder, and only a new request waits for the path again.
    return state != GetFile::kQueued;
  });
}

void CCReourceManager::swapIn(const Waiting& waiting, Text path) {
  Sprite* sprite = waiting.sprite;
  // The reference is weak, so a sprite that was destroyed during the download reads as null and is
  // passed over.
  Sprite* real = sprite ? loadOrDiscard(path) : nullptr;
  if (!real) return;
  // The size must be read before setFrame puts the new picture in, as it is the size to fit that
  // picture to.
  Size former = sprite->contentSize();
  sprite->setFrame(createMaskedSprite(real, waiting.maskPath, waiting.maskOffset)->frame());
  if (former.width > 0 && former.height > 0 && sprite->scaleX() == 1 && sprite->scaleY() == 1) {
    sprite->stretchTo(former);
  }
  auto* item = dynamic_cast<MenuItem*>(sprite->parent());
  bool isLook = sprite->tag() >= SpriteItem::kNormalTag && sprite->tag() <= SpriteItem::kDisabledTag;
  if (item && isLook && !keepsMenuSize_.contains(path)) {
    // The button takes the size its look has on screen: a picture of 220 x 220 fitted to 110 x 110
    // has scale 0.5, and 220 * 0.5 gives 110. The tag test above keeps other children of the
    // button from resizing it.
    item->setContentSize({sprite->width() * sprite->scaleX(), sprite->height() * sprite->scaleY()});
  }
}

void CCReourceManager::addSpriteFramesWithFile(Text plistPath) {
  if (GetFile::checkPlistExistAndDownLoadPvr(plistPath)) {
    frames::loadSheet(plistPath);
    engineLoadedSheets_.insert(plistPath);
    return;
  }
  auto sheet = Plist::read(plistPath);
  // A sheet of a format above 3 gets no blank frames and does not join the pending ones. Text that
  // is no number counts as 0 and passes.
  if (sheet && std::atoi(valueForKey("format", &(*sheet)["metadata"]).c_str()) > kNewestSheetFormat) return;
  for (const SheetFrame& entry : frames::describeSheet(plistPath)) {
    Ref<SpriteFrame>& frame = placeholderFrames_[entry.name];
    // A blank frame that exists is kept, because callers may hold it already.
    if (frame) {
      logInfo("warning: the frame %s has a placeholder already", entry.name.c_str());
      continue;
    }
    frame = make<SpriteFrame>(placeholderTexture_, entry.rect, entry.rotated, entry.offset, entry.originalSize);
    frame->name = entry.name;
  }
  engineLoadedSheets_.erase(plistPath);
  // Erasing first keeps a sheet that is added twice in the list only once.
  std::erase(pendingSheets_, plistPath);
  pendingSheets_.push_back(plistPath);
}

void CCReourceManager::removeSpriteFramesFromFile(Text plistPath) {
  // Without this, replacePlist would load the sheet after it had been removed.
  std::erase(pendingSheets_, plistPath);
  if (engineLoadedSheets_.erase(plistPath)) frames::unloadSheet(plistPath);
  removeMySpriteFramesFromFile(plistPath);
}

void CCReourceManager::removeMySpriteFramesFromFile(Text plistPath) {
  if (placeholderFrames_.empty()) return;
  for (const SheetFrame& entry : frames::describeSheet(plistPath)) placeholderFrames_.erase(entry.name);
}

SpriteFrame* CCReourceManager::spriteFrameByName(Text name) {
  if (SpriteFrame* real = frames::find(name)) return real;
  auto blank = placeholderFrames_.find(name);
  if (blank == placeholderFrames_.end()) {
    director().alert("Can not find spriteFrame(" + name + ") failed!", "Notification");
    return nullptr;
  }
  SpriteFrame* frame = blank->second;
  auto& handedOut = handedOut_[name];
  // A sheet that is removed and added again gets new blank frames while sprites may still hold the
  // old ones, so the list keeps both. Comparing with the last entry stops repeated requests from
  // lengthening it.
  if (handedOut.empty() || handedOut.back() != frame) handedOut.emplace_back(frame);
  return frame;
}

std::string CCReourceManager::valueForKey(std::string_view key, const Plist* dictionary) {
  return dictionary ? (*dictionary)[key].text : "";
}

void CCReourceManager::replaceSpriteFrames(float) {
  std::erase_if(handedOut_, [this](auto& entry) {
    auto& [name, blanks] = entry;
    SpriteFrame* real = frames::findReal(name);
    if (!real) return false;
    for (SpriteFrame* blank : blanks) {
      // The blank frame object stays and only its texture changes, so those who hold it need not
      // be told. Its rectangle and offset came from the sheet's description from the start.
      if (blank) blank->texture = real->texture;
    }
    placeholderFrames_.erase(name);
    return true;
  });
}

void CCReourceManager::replacePlist(float) {
  std::erase_if(pendingSheets_, [this](Text plistPath) {
    std::string texture = GetFile::textureOfSheet(plistPath);
    GetFile::State state = GetFile::state(texture);
    if (state == GetFile::kFailed) logInfo("file %s download failed", texture.c_str());
    if (state == GetFile::kPresent) {
      frames::loadSheet(plistPath);
      replaceSpriteFrames(0);  // now, before anybody can unload the sheet again
      // Clears the blank frames nobody asked for, which replaceSpriteFrames doesn't know of.
      // removeSpriteFramesFromFile must not be used here, since it erases from pendingSheets_
      // while erase_if is walking that list.
      removeMySpriteFramesFromFile(plistPath);
      engineLoadedSheets_.insert(plistPath);
    }
    // A failed sheet leaves the list as well, and its blank frames stay in use.
    return state != GetFile::kQueued;
  });
}
