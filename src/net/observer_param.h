#pragma once

#include "engine/object.h"

// Posted after a handler has run, with an ObserverParamStu that holds the command id.
inline constexpr char kCmdIdNotification[] = "__CMD_ID__";

// The object of a notification that carries one number.
struct ObserverParamStu : Object {
  ObserverParamStu() = default;
  ObserverParamStu(std::string name, int value) : m_strName(std::move(name)), m_nValue(value) {}

  std::string m_strName;
  int m_nValue = 0;
};
