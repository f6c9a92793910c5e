#pragma once

#include "engine/object.h"

namespace tinyxml2 {
class XMLElement;
class XMLText;
class XMLVisitor;
}  // namespace tinyxml2

namespace DL {

// One element of an XML text.
class XMLNode : public Object {
 public:
  using Properties = std::map<std::string, std::string>;

  XMLNode() = default;
  explicit XMLNode(const tinyxml2::XMLElement& element);  // its name and attributes

  const std::string& getName() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  const std::string& getText() const { return text_; }
  void setText(std::string text) { text_ = std::move(text); }
  XMLNode* getFatherNode() const { return father_; }
  void setFatherNode(XMLNode* father) { father_ = father; }

  void addChild(XMLNode* child);
  XMLNode* getChildrenNode(int index) const;  // null out of range
  int getChildrenNodesSize() const { return children_.size(); }
  XMLNode* getChildrenNodeByTag(const std::string& tag, int index) const;
  int getChildrenNodesSizeByTag(const std::string& tag) const;

  void addProperty(const std::string& name, std::string value) { properties_[name] = std::move(value); }
  std::string getPropertyByName(const std::string& name) const;  // empty if it has none
  const Properties& getProperties() const { return properties_; }
  int getPropertiesNum() const { return properties_.size(); }

 private:
  std::string name_, text_;
  Properties properties_;
  std::vector<Ref<XMLNode>> children_;
  std::map<std::string, std::vector<XMLNode*>> childrenByTag_;
  Weak<XMLNode> father_;
};

// Reads an XML text into a tree, which lives as long as the parser unless its root is retained.
class XMLParser {
 public:
  explicit XMLParser(std::string text, bool unused = false) : text_(std::move(text)) {}

  bool parserFile();  // false for an empty text
  XMLNode* getParserRootData() const;

 private:
  friend class CustomXmlHandler;

  std::string text_;
  Ref<XMLNode> root_;
};

// Shows the visitor what can be read of the text, with entities replaced and blanks kept.
void visitXml(const std::string& text, tinyxml2::XMLVisitor& visitor);
std::string withoutBreaksAndTabs(const tinyxml2::XMLText& text);

}  // namespace DL
