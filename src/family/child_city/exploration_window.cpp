/*
 * Shows one incident of the city and reports it to the server as finished. The incident's id comes
 * from the opener as JSON, selects the record whose texts fill the window, and goes out again with
 * the child's position in the request behind the button.
 */
#include "family/child_city/city_scene.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

// A hidden incident that has come to light in the child's city.
class RCExploreLayer : public ModalLayer {
 public:
  explicit RCExploreLayer(int incidentId) : ModalLayer({.back = "UI/a/a893.png", .close = "c272", .closeInset = 0}) {
    const XmlRecord incident = RedChildData::getIncidentDataById(incidentId);
    const float middle = background->width() / 2;
    label(background, incident.text("name"), {middle, background->height() - 2}, 17, kPaleYellow, kTop);
    picture(background, "UI/a/a898.png", {middle, 280});
    // This text belongs to the incident's NextIncident child, while the name above and the
    // description under the heading come from the incident itself.
    textBlock(background, incident.child("NextIncident").text("desc"), {middle, 280}, 16, kSchoolInk, {600});
    Sprite* heading = picture(background, "d1084.png", {middle, background->height() / 2 - 10});
    label(heading, "wifeandson.city.explore1", heading->contentSize().centre(), 18);
    textBlock(heading, RedChildCityScene::description(incident), {heading->width() / 2, -30}, 18, kSchoolInk, {600});
    schoolButton(addMenuTo(background), "c47", "wifeandson.city.explore2", {middle, 50},
                 {this, [this, incidentId] {
                    const auto request =
                        Protocol::Packet_C2S_RedChildCityExploreFinish::of(RedChildCityScene::child_pos, incidentId);
                    // Removal is left to the callback of askThen, so the tap alone does not close
                    // the window.
                    askThen(this, request, [this] { removeFromParent(); });
                  }});
  }
};

const Door kDoor = door(
    "RCExploreLayer", [](const Open& open) -> Node* { return make<RCExploreLayer>(jsonInt(open.p, "incident")); },
    R"({"incident": 11})");

}  // namespace
}  // namespace family
