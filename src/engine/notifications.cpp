#include "engine/notifications.h"

#include "engine/observed_names.h"

namespace notifications {
namespace {

using Observers = std::vector<std::shared_ptr<Callback<Object*>>>;

std::map<std::string, Observers, std::less<>>& byName() {
  static auto& observers = *new std::map<std::string, Observers, std::less<>>;
  return observers;
}

// Emptied as well as erased, since a post under way walks a copy of the list.
void remove(Observers& observers, const Object* target) {
  std::erase_if(observers, [&](auto& observer) {
    if (target && observer->target() == target) *observer = nullptr;
    return !*observer;
  });
}

}  // namespace

void observe(std::string_view name, Callback<Object*> observer) {
  Observers& observers = byName()[std::string(name)];
  remove(observers, nullptr);
  Object* target = observer.target();
  if (target && std::any_of(observers.begin(), observers.end(), [&](auto& o) { return o->target() == target; })) return;
  observers.push_back(std::make_shared<Callback<Object*>>(std::move(observer)));
}

void stopObserving(std::string_view name, const Object* target) {
  if (auto found = byName().find(name); found != byName().end()) remove(found->second, target);
}

void stopObservingAll(const Object* target) {
  for (auto& [name, observers] : byName()) remove(observers, target);
}

std::vector<std::string_view> observedNames() {
  std::vector<std::string_view> names;
  names.reserve(byName().size());
  for (const auto& [name, observers] : byName()) {
    const auto listens = [](const auto& observer) { return bool(*observer); };
    if (std::any_of(observers.begin(), observers.end(), listens)) names.push_back(name);
  }
  return names;
}

void post(std::string_view name, Object* object) {
  auto found = byName().find(name);
  if (found == byName().end()) return;
  KeepAlive posted(object);
  auto* deliverable = dynamic_cast<Deliverable*>(object);
  for (auto& observer : Observers(found->second)) {
    if (deliverable) deliverable->aboutToBeDelivered();
    (*observer)(object);
  }
}

}  // namespace notifications
