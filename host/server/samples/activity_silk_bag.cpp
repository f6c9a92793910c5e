#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"

namespace {

const RunningActivity kSilkBag{ActivityKind::kSilkBag, "锦囊", R"([
  {"name": "充值返利", "description": "活动期间在网页充值，可额外获得一成黄金。", "img": "a974_1.png", "url": "jinnang",
   "startTime": 1767225600, "endTime": 2114380800},
  {"name": "群英问答", "description": "答对三国典故十题，即可领取军令与银币。", "img": "a974_2.png",
   "url": "http://127.0.0.1:18080/quiz", "startTime": 1767225600, "endTime": 2114380800},
  {"name": "庆典", "description": "庆典即将开启，敬请期待。", "img": "a974_3.png",
   "url": "http://127.0.0.1:18080/jubilee", "startTime": 2082758400, "endTime": 2114380800}])"};

}  // namespace
