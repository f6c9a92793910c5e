#pragma once

#include "protocol/evaluation.h"
#include "ui/kit/modal_layer.h"

namespace generals {

// Gives the player's praise or takes it back. The server's answer is not waited for.
void togglePraise(Protocol::FormationComment& comment);

// What a praise button shows: whether the player has praised, and how many have.
class PraiseMarks {
 public:
  PraiseMarks() = default;
  PraiseMarks(Node* button, float markX, Label* count);
  void show(const Protocol::FormationComment& comment) const;

 private:
  Node *praised_ = nullptr, *notPraised_ = nullptr;
  Label* count_ = nullptr;
};

// A recommended formation with the hot evaluations and the newest one.
class CCNewHandBookFormationEvaluateLayer : public ModalLayer {
 public:
  explicit CCNewHandBookFormationEvaluateLayer(int formationId);

  void RequestInfo();
  void SetCommentsInfo();
  void CommentCallBack(Object* sender);
  void MenuItemCallBack(Object* sender);

 private:
  static constexpr size_t kHotSlots = 3;

  struct Slot {
    Label *name, *text;
    MenuItem* praise;
    PraiseMarks marks;
  };

  void addSlot(Menu* buttons, float textY, float buttonY);
  const Protocol::FormationComment* commentIn(size_t slot) const;
  void write();

  int formationId_;
  std::vector<Protocol::FormationComment> evaluations_;
  size_t hotCount_ = 0;
  std::vector<Slot> slots_;
  bool evaluated_ = false;  // by the player
  bool answerOut_ = false;
};

}  // namespace generals
