#pragma once

// Tools for the store's containers. Those of pointers own their records, and some maps keep a key with a null value.

// The record under a key, or null. Never adds an entry.
template <class Key, class T>
T* findOwned(const std::map<Key, T*>& map, const std::type_identity_t<Key>& key) {
  const auto found = map.find(key);
  return found != map.end() ? found->second : nullptr;
}

// Stores the record under the key and frees the one that was there.
template <class Key, class T>
T* replaceOwned(std::map<Key, T*>& map, const std::type_identity_t<Key> key, std::type_identity_t<T> record) {
  T* stored = new T(std::move(record));
  delete std::exchange(map[key], stored);
  return stored;
}

template <class Key, class T>
void eraseOwned(std::map<Key, T*>& map, const std::type_identity_t<Key> key) {
  if (auto entry = map.extract(key)) delete entry.mapped();
}

template <class Key, class T>
void clearOwned(std::map<Key, T*>& map) {
  for (auto& entry : map) delete entry.second;
  map.clear();
}

template <class T>
void clearOwned(std::vector<T*>& list) {
  for (T* record : list) delete record;
  list.clear();
}

// The first record whose field has the value, or null: findBy(horses, &HorseInfo::horseId, 4). In a list of pointers
// null entries are passed over.
template <class List, class T, class Field>
auto* findBy(List& list, Field T::*field, const std::type_identity_t<Field>& value) {
  if constexpr (std::is_pointer_v<typename List::value_type>) {
    const auto found = std::find_if(list.begin(), list.end(), [&](T* each) { return each && each->*field == value; });
    return found != list.end() ? *found : nullptr;
  } else {
    const auto found = std::find_if(list.begin(), list.end(), [&](const T& each) { return each.*field == value; });
    return found != list.end() ? &*found : nullptr;
  }
}

// Puts the record in the place of the first one with the same key field, or at the end.
template <class List, class T, class Field>
T& upsert(List& list, Field T::*key, std::type_identity_t<T> record) {
  if (T* known = findBy(list, key, record.*key)) return *known = std::move(record);
  return list.emplace_back(std::move(record));
}

// Appends, and drops the oldest entries beyond `limit`.
template <class List>
void keepNewest(List& list, typename List::value_type entry, size_t limit) {
  list.push_back(std::move(entry));
  while (list.size() > limit) list.erase(list.begin());
}

template <class List>
bool holds(const List& list, const std::remove_cvref_t<decltype(*std::begin(list))>& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// among(kind, {1, 3, 4})
template <class T>
bool among(const T& value, std::initializer_list<std::type_identity_t<T>> choices) {
  static_assert(!std::is_pointer_v<T>, "texts would be compared by their addresses");
  return holds(choices, value);
}

// False when the value was not there.
template <class List>
bool eraseFirst(List& list, const typename List::value_type& value) {
  const auto found = std::find(list.begin(), list.end(), value);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}

// One less, but never below 0.
template <class Counter>
void countDown(Counter& counter) {
  if (counter > 0) --counter;
}

// The first entry that passes the test, or null.
template <class List, class Test>
auto* findIf(List& list, Test test) {
  const auto found = std::find_if(list.begin(), list.end(), test);
  return found != list.end() ? &*found : nullptr;
}

// Erases what findBy or findIf has found in the list, if anything.
template <class T>
void eraseEntry(std::vector<T>& list, const std::type_identity_t<T>* entry) {
  if (entry) list.erase(list.begin() + (entry - list.data()));
}
