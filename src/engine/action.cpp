/*
 * Builds the actions that move, fade and otherwise change nodes over time. An Action is a duration
 * and a begin function that returns a step, which is then called with the seconds elapsed. Running
 * state lives in the step, so one Action can be begun many times, as repeat does. Simple actions
 * come from timed or tween, while chain, together and eased wrap others and pass on an elapsed
 * time. Easing can make that time overshoot or run back, so moves and fades are worked out from
 * their starting values and not from the last frame.
 */
#include "engine/action.h"

#include "engine/director.h"
#include "engine/sprite.h"

namespace act {
namespace {

using Playing = Action::Playing;
using Step = Action::Step;

constexpr double kTolerance = 1e-5;
constexpr double kEndless = std::numeric_limits<double>::infinity();

// `begin` gives the function that is called with the share of the time that has passed.
template <class Begin>
Action timed(float seconds, Begin begin) {
  // A negative time counts as 0, and a time of 0 applies the share 1 instead of dividing by zero.
  // The share isn't clamped, so an easing can send it below 0 or above 1.
  double duration = std::max(0.f, seconds);
  return {duration, [=](Playing& playing) -> Step {
            return [=, apply = begin(playing.node)](double elapsed) { apply(duration > 0 ? elapsed / duration : 1); };
          }};
}

Action instant(std::function<void(Node&)> deed) {
  return tween(0, [deed](Node& node, float) { deed(node); });
}

template <class T>
T mix(T from, T to, float share) {
  // The end value is returned as it is, because the sum below could miss it by a rounding error.
  return share == 1 ? to : from + (to - from) * share;
}

// Clamped because a byte would wrap: from 0 to 255 a share of 1.2 gives 306, which would turn into
// 50.
u8 mixByte(u8 from, u8 to, float share) { return std::lround(mix<float>(from, to, std::clamp(share, 0.f, 1.f))); }

Action eased(Action inner, std::function<double(double)> curve) {
  // A zero or endless time has no share to bend, so such actions play as they are.
  if (inner.duration == 0 || inner.endless()) return inner;
  return {inner.duration, [=](Playing& playing) -> Step {
            return [=, step = inner.begin(playing), duration = inner.duration](double elapsed) {
              double share = elapsed / duration;
              // Both ends bypass the curve, so the action starts and ends exactly even if the
              // curve misses 0 or 1. In between, a 2 second action at 1 second with curve(0.5) =
              // 0.25 is told 0.5 seconds.
              step(share <= 0 || share >= 1 ? elapsed : curve(share) * duration);
            };
          }};
}

// Plays `count` actions one after the other, each to its very end however long the frame was.
Action chain(double duration, size_t count, std::function<const Action&(size_t)> nth) {
  return {duration, [=](Playing& playing) -> Step {
            return [=, &playing, index = size_t(0), begun = 0.0, step = Step()](double elapsed) mutable {
              // With steps of 0.1, 0 and 0.5 seconds and a frame at 0.3, the first gets its full
              // 0.1, the second runs, and the third begins and gets 0.2, all in this call. The
              // loop ends early once the playing is stopped.
              while (index < count && !playing.stopped) {
                const Action& action = nth(index);
                // Begun only when its turn comes, so a moveTo starts from where the step before it
                // left the node.
                if (!step) step = action.begin(playing);
                // An easing may overshoot and come back, so a last step that takes time is never left.
                bool last = index + 1 == count && action.duration > 0;
                // At the very end the exact duration is passed, since elapsed - begun carries the
                // rounding of the added times.
                if (last) return step(elapsed == duration ? action.duration : elapsed - begun);
                if (elapsed - begun < action.duration - kTolerance) return step(elapsed - begun);
                // Emptied before its last call, so the next round sees no step and begins the
                // following action.
                std::exchange(step, nullptr)(action.duration);
                begun += action.duration;
                ++index;
              }
            };
          }};
}

// The shift by a quarter period makes swing(0) = -1. So elasticOut starts at 1 - 1 = 0, and
// elasticIn ends at 1.
double swing(double share, double period) { return std::sin((share - period / 4) * 2 * M_PI / period); }

}  // namespace

Action tween(float seconds, std::function<void(Node&, float)> apply) {
  return timed(seconds, [apply](Node& node) { return [apply, &node](float share) { apply(node, share); }; });
}

Action moveTo(float seconds, Vec to) {
  return timed(seconds, [=](Node& node) {
    // Node::setPosition is named in full, so a setPosition of the node's own class is passed over.
    return [=, &node, from = node.position()](float share) { node.Node::setPosition(mix(from, to, share)); };
  });
}

Action moveBy(float seconds, Vec by) {
  return timed(seconds, [=](Node& node) {
    // Set from the starting point, not added frame by frame. Two of these in one together
    // therefore don't add up: the later one overwrites the position.
    return [=, &node, from = node.position()](float share) { node.Node::setPosition(from + by * share); };
  });
}

Action bezierTo(float seconds, Vec control1, Vec control2, Vec end) {
  return timed(seconds, [=](Node& node) {
    // A cubic curve that starts at the node's position. Halfway the four points weigh 1/8, 3/8,
    // 3/8 and 1/8.
    return [=, &node, from = node.position()](float t) {
      float u = 1 - t;
      node.Node::setPosition(from * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) +
                             end * (t * t * t));
    };
  });
}

Action scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }

Action scaleTo(float seconds, float x, float y) {
  return timed(seconds, [=](Node& node) {
    return [=, &node, from = Vec(node.scaleX(), node.scaleY())](float share) {
      node.setScaleXY(mix(from.x, x, share), mix(from.y, y, share));
    };
  });
}

Action rotateTo(float seconds, float degrees) {
  return timed(seconds, [=](Node& node) {
    // Full turns are dropped from the start: a node at 730 degrees counts as 10, so going to 90
    // turns it by 80 and not back by 640.
    return [=, &node, from = std::fmod(node.rotation(), 360.f)](float t) { node.setRotation(mix(from, degrees, t)); };
  });
}

Action rotateBy(float seconds, float degrees) {
  return timed(seconds, [=](Node& node) {
    return [=, &node, from = node.rotation()](float share) { node.setRotation(from + degrees * share); };
  });
}

Action turn(float seconds, float from, float to) {
  return tween(seconds, [=](Node& node, float share) { node.setTurn(mix(from, to, share)); });
}

Action fadeIn(float seconds) {
  // Starts from 0 whatever the opacity was, unlike fadeTo, which starts from the present one.
  return tween(seconds, [](Node& node, float share) { node.setOpacity(mixByte(0, 255, share)); });
}

Action fadeOut(float seconds) {
  return tween(seconds, [](Node& node, float share) { node.setOpacity(mixByte(255, 0, share)); });
}

Action fadeTo(float seconds, u8 opacity) {
  return timed(seconds, [=](Node& node) {
    return [=, &node, from = node.opacity()](float share) { node.setOpacity(mixByte(from, opacity, share)); };
  });
}

Action tintTo(float seconds, Colour to) {
  return timed(seconds, [=](Node& node) {
    return [=, &node, from = node.colour()](float t) {
      node.setColour({mixByte(from.r, to.r, t), mixByte(from.g, to.g, t), mixByte(from.b, to.b, t)});
    };
  });
}

Action blink(float seconds, int times) {
  return timed(seconds, [=](Node& node) {
    return [=, &node, before = node.visible()](float share) {
      // Each blink is hidden first and visible after its middle: with 2 blinks, share 0.2 hides
      // the node and 0.3 shows it. The end restores the visibility found at the start.
      node.setVisible(share >= 1 ? before : std::fmod(share * times, 1.f) > 0.5f);
    };
  });
}

Action progress(float seconds, float from, float to) {
  return tween(seconds, [=](Node& node, float share) {
    if (auto* timer = dynamic_cast<ProgressTimer*>(&node)) timer->setPercent(mix(from, to, share));
  });
}

Action animate(Animation* animation, bool backToFirstFrame) {
  return animateOver(animation ? animation->frames.size() * animation->delay : 0, animation, backToFirstFrame);
}

Action animateOver(float seconds, Animation* animation, bool backToFirstFrame) {
  if (!animation || animation->frames.empty()) return delay(0);
  // The Ref keeps the animation alive for as long as the action or one of its steps exists.
  return timed(seconds, [=, held = Ref(animation)](Node& node) {
    return [=, sprite = dynamic_cast<Sprite*>(&node)](float share) {
      int count = held->frames.size();
      if (!sprite || count == 0) return;
      // The small addend keeps a product just under a whole number from falling back a frame. With
      // 4 frames, share 0.5 gives index 2, and share 1 gives 4, clamped to 3 unless the first
      // frame is wanted.
      int index = share >= 1 && backToFirstFrame ? 0 : std::clamp(int(share * count + 1e-4f), 0, count - 1);
      sprite->setFrame(held->frames[index]);
    };
  });
}

Action follow(Node* followed, Rect bounds) {
  // Centred where the bounds are smaller than the window.
  auto within = [](float wanted, float low, float high) {
    return low > high ? (low + high) / 2 : std::clamp(wanted, low, high);
  };
  // Endless, so it runs until it is stopped from outside. The weak reference makes it idle once
  // the followed node is gone. That node must be a child of the moving one, as its position is
  // converted with the moving node's transform.
  return {kEndless, [=, target = Weak(followed)](Playing& playing) -> Step {
            return [=, &node = playing.node](double) {
              if (!target) return;
              const Transform& toParent = node.toParentTransform();
              Vec shift = winSize().centre() - toParent(target->position());
              Rect shown = toParent(bounds);
              if (!bounds.empty()) {
                // Keeps the window inside the bounds. With a window 800 wide, bounds shown from 0
                // to 2000 and a target at 1900, the wanted shift of -1500 is held at -1200.
                shift = {within(shift.x, winSize().width - shown.right(), -shown.x),
                         within(shift.y, winSize().height - shown.top(), -shown.y)};
              }
              node.Node::setPosition(node.position() + shift);
            };
          }};
}

Action delay(float seconds) {
  return tween(seconds, [](Node&, float) {});
}

Action place(Vec at) {
  return instant([=](Node& node) { node.Node::setPosition(at); });
}

Action show() {
  return instant([](Node& node) { node.setVisible(true); });
}

Action hide() {
  return instant([](Node& node) { node.setVisible(false); });
}

Action remove() {
  return instant([](Node& node) { node.removeFromParent(); });
}

Action call(Callback<Node*> callback) {
  return instant([=](Node& node) { callback(&node); });
}

Action sequence(std::vector<Action> steps) {
  double duration = 0;
  for (auto& step : steps) duration += step.duration;
  // Shared, so that copying the action or its steps doesn't copy the whole list.
  auto shared = std::make_shared<std::vector<Action>>(std::move(steps));
  return chain(duration, shared->size(), [shared](size_t index) -> const Action& { return (*shared)[index]; });
}

Action repeat(Action action, int times) {
  if (times <= 0) return delay(0);
  // Each round begins the action anew, so a moveBy of 10 repeated 3 times ends 30 further on.
  return chain(action.duration * times, times, [action](size_t) -> const Action& { return action; });
}

Action forever(Action action) {
  // A shorter action would never use up the elapsed time, and chain would loop without end inside
  // one frame. Such an action is begun and run once per call instead.
  if (action.duration > kTolerance) {
    return chain(kEndless, std::numeric_limits<size_t>::max(), [action](size_t) -> const Action& { return action; });
  }
  return {kEndless, [=](Playing& playing) -> Step { return [=, &playing](double) { action.begin(playing)(0); }; }};
}

Action together(std::vector<Action> parts) {
  double duration = 0;
  for (auto& part : parts) duration = std::max(duration, part.duration);
  return {duration, [=](Playing& playing) -> Step {
            std::vector<std::pair<double, Step>> steps;
            // The parts begin here together, before any of them has changed the node.
            for (auto& part : parts) steps.emplace_back(part.duration, part.begin(playing));
            return [=, &playing](double elapsed) mutable {
              for (auto& [length, step] : steps) {
                if (!step || playing.stopped) continue;
                // A part shorter than the whole gets its exact length once and is dropped: with
                // 0.2 and 0.5 seconds, a frame at 0.3 ends the first and gives the second 0.3. The
                // longest parts stay, so an easing around the whole can overshoot and come back.
                bool over = elapsed >= length - kTolerance && (length < duration || length == 0);
                over ? std::exchange(step, nullptr)(length) : step(elapsed);
              }
            };
          }};
}

Action elasticOut(Action action, float period) {
  return eased(action, [=](double t) { return 1 + std::pow(2, -10 * t) * swing(t, period); });
}

Action elasticIn(Action action, float period) {
  return eased(action, [=](double t) { return -std::pow(2, 10 * (t - 1)) * swing(t - 1, period); });
}

Action exponentialInOut(Action action) {
  // The halves meet at 0.5, where both give 0.5. At 0 the formula gives 2 to the power -11 and not
  // 0, which eased hides by skipping the curve at the ends.
  return eased(action, [](double t) { return t < 0.5 ? std::pow(2, 20 * t - 11) : 1 - std::pow(2, 9 - 20 * t); });
}

Action easeOut(Action action, float rate) {
  // With rate 2, a quarter of the time already covers half the way. Rates above 1 start fast and
  // slow down.
  return eased(action, [=](double t) { return std::pow(t, 1 / rate); });
}

}  // namespace act
