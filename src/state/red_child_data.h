#pragma once

// What is known of the city of each child, by the child's key.
struct RedChildData {
  static inline std::map<int, std::map<int, int>> m_rc_eventdata;     // state by event
  static inline std::map<int, std::map<int, int>> m_rc_buildingdata;  // level by building
  static inline std::map<int, std::map<int, int>> m_rc_policydata;    // value by affair
  static inline std::map<int, std::vector<int>> m_rc_skilldata;
  static inline std::map<int, std::vector<int>> m_rc_achivementsdata;
};
