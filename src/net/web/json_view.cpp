#include "net/web/json_view.h"

#include <json/json.h>

namespace web {

JsonView JsonView::parse(const std::string& text) {
  auto root = std::make_shared<Json::Value>();
  try {
    if (Json::Reader().parse(text, *root)) return JsonView(root);
  } catch (const Json::Exception&) {
    // Nested too deeply.
  }
  return {};
}

bool JsonView::isObject() const { return m_value && m_value->isObject(); }

bool JsonView::isArray() const { return m_value && m_value->isArray(); }

bool JsonView::isText() const { return m_value && m_value->isString(); }

bool JsonView::isInteger() const {
  return m_value && (m_value->type() == Json::intValue || m_value->type() == Json::uintValue);
}

size_t JsonView::size() const { return m_value ? m_value->size() : 0; }

JsonView JsonView::operator[](const std::string& key) const {
  const Json::Value* member = isObject() ? m_value->find(key.data(), key.data() + key.size()) : nullptr;
  return member ? child(*member) : JsonView();
}

std::vector<JsonView> JsonView::items() const {
  std::vector<JsonView> items;
  if (isArray())
    for (const Json::Value& item : *m_value) items.push_back(child(item));
  return items;
}

std::string JsonView::text() const { return m_value && !isArray() && !isObject() ? m_value->asString() : ""; }

int JsonView::integer(int otherwise) const {
  return m_value && !m_value->isNull() && m_value->isConvertibleTo(Json::intValue) ? m_value->asInt() : otherwise;
}

}  // namespace web
