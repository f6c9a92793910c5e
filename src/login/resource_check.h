#pragma once

#include "config/xml_data.h"
#include "engine/layer.h"

class CCResourceDownload;

namespace login {

// Before the small package's first connect: fetches the tables and pictures that it lacks, then connects by itself.
class CCResourceCheck : public Layer {
 public:
  static constexpr int kZ = 1001;

  CCResourceCheck();

  void checkTimer(float);
  void resCheck(bool ok, int code);
  void waitConnectRes(bool ok, int code);

  bool onTouchBegan(const Touch&) override { return true; }

 private:
  XmlRecords tables_, resources_;
  int queued_ = 0;  // the tables come first
  Weak<CCResourceDownload> check_;
};

}  // namespace login
