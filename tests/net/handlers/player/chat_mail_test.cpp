#include "fixture.h"
#include "platform/log.h"
#include "protocol/chat.h"
#include "protocol/mail.h"
#include "state/chat_lines.h"

namespace {

using Chat = Handled;

class Mail : public Handled {
 protected:
  static void deliverBody(MailInfo mail) {
    Packet_S2C_MailInfo m;
    m.mails = {mail};
    deliver(2173, m);
  }
  static Ids index() { return each(G::mailIdTypes, &MailIdTypes::mailId); }
};

TEST_F(Chat, KeepsTheNewestLinesAndTellsOfAnAbsentPartner) {
  for (int i = 1; i <= 26; ++i) deliver(2132, chat::makeLine(chat::kAll, 1, std::to_string(i)));
  EXPECT_EQ(G::chatMsgs.size(), 25u);
  EXPECT_EQ(G::chatMsgs.front().content.text, "2");

  tables::putText("chat.notonline", "away");
  auto whisper = chat::makeLine(chat::kPrivate, 1, "hello");
  whisper.offline = 2;
  deliver(2132, whisper);
  EXPECT_EQ(G::chatMsgs.back().content.text, "away");
  EXPECT_EQ(G::chatMsgs.front().content.text, "3");
}

TEST_F(Chat, ATipPassesASwitchedOffChannelButNotASwitchedOffForeignServer) {
  G::disabledChatTypes = {chat::kAll, 100};
  auto tip = chat::makeLine(chat::kAll, chat::kCrossServerTip, "<font color='#ff0000'>Wei</font>!");
  tip.serverId = "s2";
  deliver(2132, tip);
  EXPECT_FALSE(G::s_csChatTip);
  tip.serverId = "";
  deliver(2132, tip);
  EXPECT_EQ(G::s_csMsgContent, "Wei!");
  EXPECT_TRUE(G::chatMsgs.empty());
}

TEST_F(Chat, ALongLineIsCutBetweenCharacters) {
  EXPECT_EQ(chat::makeLine(0, 1, std::string(905, 'a') + "蜀").content.text.size(), 905u);
}

TEST_F(Mail, ContentShowsAttachmentsByNameAndLinksAsText) {
  tables::put(XML_NAME::Items, R"(<Items><Item ident="900" name="Spear"/></Items>)");
  const std::pair<const char*, const char*> cases[] = {
      {"Take{0}&$6x900x5&$now&$6x900x1&$", "TakeSpear*5Spear*5now&$6x900x1&$"},
      {"a&$6x900x5", "a&$6x900x5"},
      {"a&$6x900&$b", "a&$6x900&$b"},
      {"<a href='Cao'>Cao</a>,<a href='Cao'>again</a>", "Cao,again"},
  };
  for (auto [sent, shown] : cases) {
    deliverBody({.mailId = 1, .content = sent});
    EXPECT_EQ(G::mailInfoMap.at(1)->content, shown);
  }
  EXPECT_EQ(G::mailInfoMap.at(1)->linkNames, std::vector<std::string>{"Cao"});
}

TEST_F(Mail, ItsWordsStayOutOfTheReleaseLog) {
  logs::setDebug(false);
  logs::setSink([](logs::Level, const std::string& line) { EXPECT_EQ(line.find("secret"), line.npos) << line; });
  deliverBody({.mailId = 1, .content = "secret plan", .reward = "secret gift"});
  EXPECT_EQ(G::mailInfoMap.at(1)->content, "secret plan");
}

TEST_F(Mail, DeletingSparesOtherTypesAndAttachments) {
  for (u64 id : {2, 4, 1, 3, 4}) deliver(2172, id, u8{id == 1});
  EXPECT_EQ(index(), (Ids{4, 3, 2, 1}));
  deliverBody({.mailId = 1});
  deliverBody({.mailId = 2});
  deliverBody({.mailId = 3, .reward = "1x100"});

  G::delMailType = 0;
  deliver(2176, u8{1}, u64{0});
  EXPECT_EQ(index(), (Ids{4, 3, 1}));
  G::delMailType = -1;
  deliver(2176, u8{1}, u64{0});
  deliver(2176, u8{0}, u64{99});
  deliver(2176, u8{2}, u64{3});
  EXPECT_EQ(index(), (Ids{4, 3}));
  deliver(2176, u8{0}, u64{3});
  EXPECT_EQ(index(), Ids{4});
  EXPECT_TRUE(G::mailInfoMap.empty());
}

TEST_F(Mail, BodiesBeyondTheRoomOfAMessageArePassedOver) {
  Packet_S2C_MailInfo m;
  for (u64 id = 1; id <= 3; ++id) m.mails.push_back({.mailId = id, .content = std::string(740, 'a'), .dayTime = 7});
  deliver(2173, m);  // two of them are 1,536 bytes
  ASSERT_EQ(G::mailInfoMap.size(), 2u);
  EXPECT_EQ(G::mailInfoMap.at(2)->dayTime, 7u);
}

TEST_F(Mail, TheIndexHoldsFifty) {
  std::vector<MailIdTypes> entries;
  for (u64 id = 1; id <= 60; ++id) entries.push_back({.mailId = id});
  deliver(2177, list8(entries));
  EXPECT_EQ(index().size(), 50u);
  EXPECT_EQ(index().front(), 50u);
}

}  // namespace
