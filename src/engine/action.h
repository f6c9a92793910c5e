#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

class Animation;
class Node;

// A description of how a node changes over time. It is a plain value: keep it, copy it, run it on many nodes.
//
//   sprite->runAction(act::sequence({act::fadeOut(0.3f), act::call({this, &Card::turned}), act::remove()}));
//
// Actions use the node's plain setters, not overridden ones.
struct Action {
  struct Playing {
    Node& node;
    bool stopped = false;
  };
  using Step = std::function<void(double elapsed)>;

  double duration = 0;                  // infinite for an endless one
  std::function<Step(Playing&)> begin;  // notes where the node starts from; the step then moves it

  bool endless() const { return std::isinf(duration); }
};

namespace act {

Action moveTo(float seconds, Vec to);
Action moveBy(float seconds, Vec by);  // its reverse is moveBy(seconds, -by)
Action bezierTo(float seconds, Vec control1, Vec control2, Vec end);
Action scaleTo(float seconds, float scale);
Action scaleTo(float seconds, float x, float y);
Action rotateTo(float seconds, float degrees);  // from the angle mod 360, full turns kept
Action rotateBy(float seconds, float degrees);
Action turn(float seconds, float fromDegrees, float toDegrees);  // about the vertical axis; mirrored beyond 90
Action fadeIn(float seconds);                                    // from 0
Action fadeOut(float seconds);                                   // from 255
Action fadeTo(float seconds, u8 opacity);
Action tintTo(float seconds, Colour colour);
Action blink(float seconds, int times);
Action progress(float seconds, float fromPercent, float toPercent);  // of a ProgressTimer
// Calls `apply` with a share that runs from 0 to 1.
Action tween(float seconds, std::function<void(Node&, float share)> apply);

// Of a Sprite. Without `seconds` it takes frames x delay; without frames it ends at once.
Action animate(Animation* animation, bool backToFirstFrame = false);
Action animateOver(float seconds, Animation* animation, bool backToFirstFrame = false);

// Keeps a child in the middle of the window, as far as `bounds` (in the running node's own points) allow.
Action follow(Node* followed, Rect bounds);

Action delay(float seconds);
Action place(Vec at);
Action show();
Action hide();
Action remove();                        // from its parent, with clean-up
Action call(Callback<Node*> callback);  // gets the node that runs the action, or takes nothing

Action sequence(std::vector<Action> steps);
Action together(std::vector<Action> parts);
Action repeat(Action action, int times);
Action forever(Action action);

Action elasticOut(Action action, float period = 0.3f);
Action elasticIn(Action action, float period = 0.3f);
Action exponentialInOut(Action action);
Action easeOut(Action action, float rate);

}  // namespace act
