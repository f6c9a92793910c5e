#include "family/talk/beauty.h"

#include "config/colours.h"
#include "config/lookups/beauty_lookups.h"
#include "protocol/beauties.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/resources/resource_manager.h"

namespace family {

namespace {

constexpr int kBodyFrames = 26;

template <class Map>
int valueOr0(const Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found == map.end() ? 0 : found->second;
}

std::string pieceOf(const std::string& list, int position) {
  const auto pieces = TextTools::mySplit(list, '|');
  return size_t(position) < pieces.size() ? pieces[position] : "";
}

}  // namespace

Beauty::Beauty(int id) : id(id), record(BeautyLookups::getGirlProperty(std::to_string(id))) {}

bool Beauty::isWife() const { return id != 0 && GlobelValue::bosomFriendSysInfo.wifeId == u32(id); }

bool Beauty::isIntimate() const {
  return findBy(GlobelValue::bosomFriendInfo.friends, &Protocol::BosomFriendInfo::npcId, u32(id));
}

int Beauty::happiness() const { return std::clamp(valueOr0(GlobelValue::s_NpcIdAndHappyLv, id), 0, kTopIntimacy); }

std::string Beauty::attribute(bool forDisplay) const {
  return BeautyLookups::getEffectById(record.text("attrType"), forDisplay);
}
std::string Beauty::effectAt(int level) const { return pieceOf(record.text("effectValue"), level); }
std::string Beauty::happyEffectAt(int happiness) const { return pieceOf(record.text("effectValue2"), happiness); }

Intimacy Beauty::intimacy() const {
  const std::string key = std::to_string(id);
  return {std::clamp(valueOr0(GlobelValue::g_idAndLel, key), 0, kTopIntimacy),
          std::max(valueOr0(GlobelValue::g_idAndExp, key), 0)};
}

void Beauty::store(Intimacy intimacy) const {
  GlobelValue::g_idAndLel[std::to_string(id)] = intimacy.level;
  GlobelValue::g_idAndExp[std::to_string(id)] = std::min<i64>(intimacy.points, std::numeric_limits<i32>::max());
}

i64 Beauty::pointsToLeave(int level) const {
  return std::max(config::toInt(BeautyLookups::getExpByLvl(level + 1, quality())), 0);
}

Intimacy Beauty::grown(Intimacy from, i64 gain) const {
  from.points = cappedSum(from.points, gain);
  for (; from.level < kTopIntimacy; ++from.level) {
    const i64 need = pointsToLeave(from.level);
    if (need == 0 || from.points < need) break;
    from.points -= need;
  }
  return from;
}

std::string Beauty::iconName() const {
  const std::string icon = record.text("icon");
  const size_t start = icon.find('/') + 1;
  return icon.substr(start, icon.find('.') - start);
}

Sprite* Beauty::portrait() const { return tablePicture(record.text("icon")); }
Sprite* Beauty::body() const { return resources().spriteWithFile("Image/BigBeatyBody/" + iconName() + ".png"); }

Sprite* tablePicture(const std::string& icon) {
  if (icon.empty()) return spriteOf(CCReourceManager::kStandByPicture);
  return resources().spriteWithFile("Image/" + icon, CCReourceManager::kStandByPicture);
}

Sprite* sizedPicture(const std::string& file, Size size) {
  Sprite* sprite = resources().spriteWithFile(file);
  // One that is still on its way is fitted to its content size when it comes.
  sprite->width() > 0 ? sprite->stretchTo(size) : sprite->setContentSize(size);
  return sprite;
}

void addNamePlate(Node* panel, const Beauty& beauty, Vec at) {
  constexpr float kSize = 20;
  Sprite* plate = picture(panel, "d850.png", at, kCentre, 5);
  const auto letters = TextTools::parseUTF8String(beauty.name());
  const float step = kSize + (letters.size() < 3 ? 10 : 5);
  Vec place = plate->contentSize().centre() + Vec{0, 45 + step * (float(letters.size()) - 1) / 2};
  for (const std::string& letter : letters) {
    label(plate, letter, place, kSize, ColourTools::getBeautyColor(beauty.quality()));
    place.y -= step;
  }
}

std::string bodySheet(const std::string& sheet) { return "Image/BigBeatyBody/" + sheet + ".plist"; }

std::vector<std::string> bodyFiles(const std::vector<std::string>& sheets) {
  std::vector<std::string> files;
  for (const std::string& sheet : sheets) files.push_back("Image/BigBeatyBody/" + sheet + "*");
  return files;
}

Sprite* addMovingBody(Node* parent, const std::string& iconName, Vec at, float seconds) {
  Sprite* body = picture(parent, iconName + "_0.png", at, kCentre, 2);
  body->runAction(act::forever(act::tween(seconds, [iconName](Node& node, float share) {
    const int frame = std::min(int(share * kBodyFrames), kBodyFrames - 1);
    static_cast<Sprite&>(node).setFrameNamed(iconName + "_" + std::to_string(frame) + ".png");
  })));
  return body;
}

}  // namespace family
