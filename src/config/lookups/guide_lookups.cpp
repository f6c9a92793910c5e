/*
 * Reads the tutorial's script and, along with a lesson's steps, records how many lessons its guide
 * has.
 */
#include "config/lookups/guide_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"
#include "state/store/guide.h"

XmlRecords GuideLookups::getNewBieGuides() { return config::table(XML_NAME::NewbieGuide1).children("Guide"); }

std::vector<std::string> GuideLookups::getGroupsInfo(std::string_view groupName) {
  const XmlRecord group = config::table(XML_NAME::NewbieGuide1).children("Group").find("name", groupName);
  return TextTools::mySplit(group.chars("guides"), ',');
}

XmlRecords GuideLookups::getStepXmlInfo(std::string_view guide, int lesson) {
  std::vector<XmlRecord> steps;
  for (XmlRecord record : getNewBieGuides().where("ident", guide)) {
    const XmlRecords lessons = record.children("Lesson");
    // Written even when the lesson is out of range. With several records for one guide the last
    // count stays, and an unknown guide leaves the old one.
    GuideStore::lessonSize = lessons.count();
    if (lesson < lessons.count()) {
      steps = lessons[lesson].children("Step").list();
    } else {
      steps.emplace_back();
    }
  }
  // Covers an unknown guide and a lesson without steps.
  if (steps.empty()) steps.emplace_back();
  return steps;
}
