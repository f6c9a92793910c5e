#include "ui/widgets/xml_tree.h"

#include <tinyxml2.h>

#include "platform/log.h"

namespace DL {

XMLNode::XMLNode(const tinyxml2::XMLElement& element) : name_(element.Name()) {
  for (auto* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next()) {
    addProperty(attribute->Name(), attribute->Value());
  }
}

void XMLNode::addChild(XMLNode* child) {
  children_.emplace_back(child);
  childrenByTag_[child->getName()].push_back(child);
  child->setFatherNode(this);
}

XMLNode* XMLNode::getChildrenNode(int index) const {
  return size_t(index) < children_.size() ? children_[index].get() : nullptr;
}

XMLNode* XMLNode::getChildrenNodeByTag(const std::string& tag, int index) const {
  return index >= 0 && index < getChildrenNodesSizeByTag(tag) ? childrenByTag_.at(tag)[index] : nullptr;
}

int XMLNode::getChildrenNodesSizeByTag(const std::string& tag) const {
  auto found = childrenByTag_.find(tag);
  return found == childrenByTag_.end() ? 0 : found->second.size();
}

std::string XMLNode::getPropertyByName(const std::string& name) const {
  auto found = properties_.find(name);
  return found == properties_.end() ? "" : found->second;
}

// Builds a parser's tree.
class CustomXmlHandler : public tinyxml2::XMLVisitor {
 public:
  explicit CustomXmlHandler(XMLParser& parser) : parser_(parser) {}

  bool VisitEnter(const tinyxml2::XMLElement& element, const tinyxml2::XMLAttribute*) override {
    auto node = Ref<XMLNode>::adopt(new XMLNode(element));
    if (!open_.empty()) open_.back()->addChild(node);
    if (!parser_.root_) parser_.root_ = node;
    open_.push_back(std::move(node));
    return true;
  }

  bool VisitExit(const tinyxml2::XMLElement&) override {
    open_.pop_back();
    return true;
  }

  bool Visit(const tinyxml2::XMLText& text) override {
    if (!open_.empty()) open_.back()->setText(withoutBreaksAndTabs(text));
    return true;
  }

 private:
  XMLParser& parser_;
  std::vector<Ref<XMLNode>> open_;
};

bool XMLParser::parserFile() {
  root_ = nullptr;
  if (text_.empty()) {
    logInfo("null xml data to parse");
    return false;
  }
  CustomXmlHandler handler(*this);
  visitXml(text_, handler);
  return true;
}

XMLNode* XMLParser::getParserRootData() const {
  if (!root_) logInfo("error parser file");
  return root_;
}

void visitXml(const std::string& text, tinyxml2::XMLVisitor& visitor) {
  tinyxml2::XMLDocument document(true, tinyxml2::PRESERVE_WHITESPACE);
  document.Parse(text.data(), text.size());
  document.Accept(&visitor);
}

std::string withoutBreaksAndTabs(const tinyxml2::XMLText& text) {
  std::string plain = text.Value();
  std::erase_if(plain, [](char c) { return c == '\n' || c == '\r' || c == '\t'; });
  return plain;
}

}  // namespace DL
