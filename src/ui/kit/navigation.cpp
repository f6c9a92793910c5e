#include "ui/kit/navigation.h"

namespace {

struct NamedScene {
  Weak<Node> node;
  std::string name;
};

std::vector<NamedScene>& namedScenes() {
  static std::vector<NamedScene> scenes;
  return scenes;
}

bool hasName(const Scene* scene, std::string_view name) {
  return scene && std::any_of(namedScenes().begin(), namedScenes().end(), [&](const NamedScene& each) {
           return each.node && each.name == name && (each.node == scene || each.node->parent() == scene);
         });
}

Scene* sceneFor(Node* node) {
  if (auto* scene = dynamic_cast<Scene*>(node)) return scene;
  if (auto* scene = node->ancestor<Scene>()) return scene;
  auto* scene = make<Scene>();
  scene->addChild(node);
  return scene;
}

}  // namespace

void nameScene(Node* scene, std::string_view name) {
  std::erase_if(namedScenes(), [](const NamedScene& each) { return !each.node; });
  namedScenes().push_back({scene, std::string(name)});
}

void showOnScene(Node* node, int z) {
  if (runningScene()) runningScene()->addChild(node, z);
}

int overWindowOf(const Node* node, int usual) {
  while (node->parent() && !dynamic_cast<const Scene*>(node->parent())) node = node->parent();
  return std::max(usual, node->z());
}

bool runningSceneIs(std::string_view name) { return hasName(runningScene(), name); }

bool go(std::string_view scene, const Go& how) {
  if (how.unlessThere && hasName(director().nextScene(), scene)) return false;
  Node* made = makeWindow(scene, how.open);
  if (made) go(made, how);
  return made != nullptr;
}

void go(Node* node, const Go& how) {
  Scene* scene = sceneFor(node);
  // Some scenes put themselves on the stack while they are built.
  if (scene != director().nextScene()) {
    how.keepBelow ? director().replaceScene(scene, how.fade) : director().replaceAllScenes(scene, how.fade);
  }
  director().dropUnusedTextures();
  if (how.then) how.then();
}

bool push(std::string_view scene, float fade, const Open& open) {
  Node* made = makeWindow(scene, open);
  if (made) push(made, fade);
  return made != nullptr;
}

void push(Node* node, float fade) {
  Scene* scene = sceneFor(node);
  if (scene != director().nextScene()) director().pushScene(scene, fade);
}

void goBack(std::string_view otherwise, float fade) {
  if (director().sceneCount() > 1) {
    director().popScene(fade);
    director().dropUnusedTextures();
  } else {
    go(otherwise, {.fade = fade, .unlessThere = true});
  }
}
