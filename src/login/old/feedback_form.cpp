/*
 * Shows a form on which a player picks one of three kinds of problem, writes a title and a text,
 * and sends them to the account service with the role and server the form was opened for. The
 * constructor lays out the widgets and keeps pointers to those read later. A finger on a check box
 * changes the kind, while other touches go to KitForm. submit() checks the two fields, sends
 * copies of them and reports the outcome on the alert line.
 */
#include "platform/settings.h"
#include "state/store/device.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"

namespace login {
namespace {

// The form on which a player reports a problem.
class BugSubmit : public KitForm {
 public:
  BugSubmit(std::string roleName, std::string serverId)
      : KitForm("UI/a/a416_2.png"), roleName_(std::move(roleName)), serverId_(std::move(serverId)) {
    addImage("d671.png", {400, 56});
    addImage("d661.png", at(52, 105));
    addImage("d656.png", at(322, 105));
    addKinds();
    addImage("d662.png", at(52, 147));
    addImage("d663.png", at(52, 189));
    title_ = &addField("UI/a/a351.png", at(303, 151), 20, false, kLongestTitle);
    content_ = &addTextArea("UI/a/a352.png", at(303, 295), {420, 200}, kLongestContent);
    addImage("d657.png", at(637, 232));
    addContacts(at(637, 402));

    addCloseButton({769, 31}, [this] {
      removeFromParent();
      openWindow("CCSysDialog"_door);
    });
    onTap(addButton("c66", at(203, 433)), [this] { removeFromParent(); });
    addImage("d659.png", at(203, 433));
    onTap(addButton("c66", at(403, 433)), [this] { submit(); });
    addImage("d660.png", at(403, 433));
    addAlertLine(frame.centre());
  }

 private:
  static constexpr int kLongestTitle = 20, kLongestContent = 150;

  void addKinds() {
    float x = 120;
    for (const char* key : {"user.alert13", "user.alert14", "user.alert15"}) {
      // std::exchange hands over the present x and leaves the next one behind, so the boxes stand
      // at 120, 260 and 400. Their index in kinds_ is the kind, so the order of the keys matters.
      kinds_.push_back(&addWidget<MyCheckBox>(at(std::exchange(x, x + 140), 105), true, "d658_2.png", "d658_1.png",
                                              gameText(key), kBoldFont, 20, kFormYellow));
    }
    chooseKind(0);
  }

  void addContacts(Vec centre) {
    MyImage& plate = addImage("UI/a/a353.png", centre);
    // Stretches the plate to 208 by 56 whatever the picture's size. A width of zero would divide
    // by zero, so the scale is then left alone.
    if (plate.getWidth() > 0) plate.setScale(208 / plate.getWidth(), 56 / plate.getHeight());
    // On this channel the plate stays but carries no contact lines.
    if (DeviceStore::current_chanel_flag == "ZADvivo") return;
    const std::string account = "vornzad";
    Vec next = centre - Vec(0, 12);
    for (const std::string& line : {gameText("user.alert16") + account, gameText("user.alert17") + account,
                                    gameText("user.alert18") + settings::text("older_login.product_site")}) {
      addLabel(line, next, 16, kFormYellow, kAlignCentre);
      next.y += 12;
    }
  }

  void chooseKind(size_t kind) {
    kind_ = kind;
    for (size_t i = 0; i < kinds_.size(); ++i) kinds_[i]->setSelect(i == kind);
  }

  void fingerDown(Vec point) override {
    for (size_t i = 0; i < kinds_.size(); ++i) {
      // The boxes are tried first and a hit ends the handling, so KitForm doesn't see that touch.
      if (kinds_[i]->isTouch(point.x, point.y)) return chooseKind(i);
    }
    KitForm::fingerDown(point);
  }

  void submit() {
    if (title_->getText().empty()) return setAlert("user.alert21");
    if (content_->getText().empty()) return setAlert("user.alert22");
    // The closure holds copies, so the request doesn't depend on what happens to the fields or
    // kind_ afterwards. Groups are numbered from one: the first box, kind_ 0, goes out as group 1.
    const auto send = [group = int(kind_) + 1, server = serverId_, role = roleName_, title = title_->getText(),
                       content = content_->getText()](UserHttp& client) {
      client.status = UserHttp::kOk;
      return client.sendBug(group, server, role, title, content);
    };
    askService(send, [this](const UserHttp& client, const std::string&) {
      setAlert(client.isOK() ? "user.alert19" : "user.alert20");
      // After a failure the texts stay, so the player can send again without typing them anew.
      if (!client.isOK()) return;
      title_->setText("");
      content_->setText("");
    });
  }

  std::string roleName_, serverId_;
  std::vector<MyCheckBox*> kinds_;
  size_t kind_ = 0;
  MyText *title_, *content_;
};

const Door kDoor = door(
    "BugSubmit",
    [](const Open& open) -> Node* {
      return make<BugSubmit>(jsonText(open.p, "roleName"), jsonText(open.p, "serverId"));
    },
    R"({"roleName": "刘备", "serverId": "1"})");

}  // namespace
}  // namespace login
