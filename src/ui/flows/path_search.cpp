#include "ui/flows/path_search.h"

namespace {

constexpr unsigned kStraight = 10, kDiagonal = 14;

// The order decides between equally good ways.
constexpr struct { int dx, dy; } kNeighbours[] = {{0, -1}, {-1, -1}, {1, -1}, {-1, 0}, {1, 0}, {0, 1}, {-1, 1}, {1, 1}};

}  // namespace

bool AStar::loadMap(unsigned width, unsigned height, const std::vector<bool>& grid) {
  clear();
  width_ = width;
  height_ = height;
  if (grid.size() != size_t{width} * height) return false;
  for (unsigned i = 0; i < grid.size(); ++i) nodes_.push_back({i % width, i / width, grid[i]});
  return true;
}

void AStar::clear() {
  openList_.clear();
  nodes_.clear();
}

bool AStar::hasNode(int x, int y) const { return x >= 0 && y >= 0 && unsigned(x) < width_ && unsigned(y) < height_; }

bool AStar::findPath(unsigned startX, unsigned startY, unsigned endX, unsigned endY) {
  path_.clear();
  openList_.clear();
  if (nodes_.empty() || !hasNode(startX, startY) || !hasNode(endX, endY)) return false;
  endX_ = endX;
  endY_ = endY;
  for (Node& node : nodes_) node = {node.x, node.y, node.walkable};

  insertNodeToOpenAndOrder(&nodes_[getNodeIndex(startX, startY)]);
  while (const Node* node = getOpenListBestNode()) {
    if (node->x == endX && node->y == endY) {
      for (; node; node = node->parent) path_.push_front(getNodeIndex(node->x, node->y));
      return true;
    }
    findAllSubNode(node);
  }
  return false;
}

unsigned AStar::calculateH(unsigned x, unsigned y) const {
  return (std::abs(int(x) - int(endX_)) + std::abs(int(y) - int(endY_))) * kStraight;
}

void AStar::insertNodeToOpenAndOrder(Node* node) {
  node->place = Node::Open;
  node->h = calculateH(node->x, node->y);
  const auto noBetter = [node](const Node* other) { return other->f() >= node->f(); };
  openList_.insert(std::find_if(openList_.begin(), openList_.end(), noBetter), node);
}

AStar::Node* AStar::getOpenListBestNode() {
  if (openList_.empty()) return nullptr;
  Node* best = openList_.front();
  openList_.pop_front();
  best->place = Node::Closed;
  return best;
}

void AStar::findAllSubNode(const Node* node) {
  for (const auto [dx, dy] : kNeighbours) {
    const int x = int(node->x) + dx, y = int(node->y) + dy;
    if (hasNode(x, y)) handleSubNode(node, x, y, dx != 0 && dy != 0 ? kDiagonal : kStraight);
  }
}

void AStar::handleSubNode(const Node* parent, unsigned x, unsigned y, unsigned cost) {
  Node& node = nodes_[getNodeIndex(x, y)];
  const unsigned g = parent->g + cost;
  if (!node.walkable || (node.place != Node::Unseen && g >= node.g)) return;
  node.g = g;
  node.parent = parent;
  // A cell that is reached again is not sorted in anew.
  if (node.place == Node::Unseen) {
    insertNodeToOpenAndOrder(&node);
  } else if (node.place == Node::Closed) {
    node.place = Node::Open;
    openList_.push_back(&node);
  }
}
