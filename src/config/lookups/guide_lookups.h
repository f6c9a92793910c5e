#pragma once

#include "config/xml_data.h"

// The script of the tutorial: groups of guides, each made of lessons, each made of steps.
struct GuideLookups {
  static XmlRecords getNewBieGuides();
  static std::vector<std::string> getGroupsInfo(std::string_view groupName);  // the idents of its guides

  // The steps of a lesson, counted from 0. Never empty: without steps, its entry is "none". Notes the number of the
  // guide's lessons in GlobelValue::lessonSize.
  static XmlRecords getStepXmlInfo(std::string_view guide, int lesson);
};
