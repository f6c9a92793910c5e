#pragma once

// Finds a way over a grid, stepping to any of a cell's eight neighbours. It heads for the goal eagerly, so the way need
// not be the shortest. Cells go by their index, x + y * width.
class AStar {
 public:
  bool loadMap(unsigned width, unsigned height, const std::vector<bool>& grid);  // false for a grid of another size
  bool findPath(unsigned startX, unsigned startY, unsigned endX, unsigned endY);
  std::list<int> getPath() const { return path_; }  // from the start to the goal, both included
  void clear();

  unsigned getNodeIndex(unsigned x, unsigned y) const { return x + y * width_; }
  bool hasNode(int x, int y) const;

 private:
  struct Node {
    enum Place { Unseen, Open, Closed };

    unsigned x, y;
    bool walkable;
    Place place = Unseen;
    unsigned g = 0, h = 0;  // the cost from the start, and the estimate to the goal
    const Node* parent = nullptr;

    unsigned f() const { return g + h; }
  };

  unsigned calculateH(unsigned x, unsigned y) const;
  void insertNodeToOpenAndOrder(Node* node);
  Node* getOpenListBestNode();
  void findAllSubNode(const Node* node);
  void handleSubNode(const Node* parent, unsigned x, unsigned y, unsigned cost);

  std::vector<Node> nodes_;
  std::list<Node*> openList_;
  std::list<int> path_;
  unsigned width_ = 0, height_ = 0, endX_ = 0, endY_ = 0;
};
