#pragma once

// What a file of samples/ is written with. Samples serve ./play, the tours and the tests. They charge, refuse and
// decide as far as a player feels it. They know the lord and the tables, never GlobelValue. A general gets another
// number with an epiphany: whoever keeps one reads it through `presentNumber`.
//
//   namespace {
//   struct Shop { std::map<u32, u32> bought; };
//   }
//   VETERAN { lord.addItem(1021, 50); }                  // once, when he is made
//   AT_LOGIN { reply(schedule(reply.now())); }           // what a veteran is told unasked
//   AT_EVERY_LOGIN { reply(reply.kept<Head>().info); }   // what a newcomer is told too: what he has done before
//   SAMPLE(Packet_C2S_DiscountShopGiftBuy) {             // several features may answer one request
//     reply.pay(kGold, giftPrice(request.giftIndex));   // by the game's own rule, before anything changes
//     reply.give(1011);
//     reply(request, request.giftIndex, ++reply.kept<Shop>().bought[request.giftIndex]);
//   }
//   SAMPLE(Packet_C2S_AttackNpc) { reply.battle({.enemy = "张角"}); }
//   SAMPLE(Packet_C2S_ViewPrompt) {}                     // the server says nothing to this
//   PAID_FOR(3) { reply.kept<Pass>().upgraded = 1; }     // money has bought what the phone calls 3
//   WEB_SAMPLE("/mobileapi/gifts") { return R"({"status": 1})"; }   // has `request` and `lord`
//
// A FALLBACK is a SAMPLE that falls silent once a feature answers its request. A SAMPLE in a test's file silences
// the features' own for that request, in that test program.

#include "config/cost_types.h"
#include "host/server/sample_book.h"

using namespace Protocol;
using namespace cost_type;  // kSilver, kGold, …
using practice::Lord, practice::Reply;

#define SAMPLE(Request) SAMPLE_ROW_(Request, ::practice::SampleBook::rankOf(__FILE__), SAMPLE_NAME_(__COUNTER__))
#define FALLBACK(Request) SAMPLE_ROW_(Request, ::practice::SampleBook::kFallback, SAMPLE_NAME_(__COUNTER__))
#define AT_LOGIN SAMPLE_HOOK_(atLogin, Reply& reply, SAMPLE_NAME_(__COUNTER__))
#define AT_EVERY_LOGIN SAMPLE_HOOK_(atEveryLogin, Reply& reply, SAMPLE_NAME_(__COUNTER__))
#define VETERAN SAMPLE_HOOK_(ofVeteran, Lord& lord, SAMPLE_NAME_(__COUNTER__))
#define PAID_FOR(what) SAMPLE_SALE_(what, SAMPLE_NAME_(__COUNTER__))
// For every web request whose path or query holds `part`, once somebody has logged in. Returns the body.
#define WEB_SAMPLE(part) SAMPLE_WEB_(part, SAMPLE_NAME_(__COUNTER__))

#define SAMPLE_JOIN_(a, b) a##b
#define SAMPLE_NAME_(number) SAMPLE_JOIN_(sample, number)
#define SAMPLE_ADDED_(name) [[maybe_unused]] static const bool SAMPLE_JOIN_(name, Added)

#define SAMPLE_ROW_(Request, rank, name)                                                                   \
  static void name(const Request&, Reply&);                                                                \
  SAMPLE_ADDED_(name) = ::practice::sampleBook().add<Request>(                                             \
      rank, [](Dedude::Buffer& fields, Reply& reply) { name(::Protocol::read<Request>(fields), reply); }); \
  static void name(const Request& request, Reply& reply)

#define SAMPLE_HOOK_(list, parameter, name)                                    \
  static void name(parameter);                                                 \
  SAMPLE_ADDED_(name) = (::practice::sampleBook().list.push_back(name), true); \
  static void name(parameter)

#define SAMPLE_SALE_(what, name)                                                  \
  static void name(Reply& reply);                                                 \
  SAMPLE_ADDED_(name) = (::practice::sampleBook().byPurchase[what] = name, true); \
  static void name(Reply& reply)

#define SAMPLE_WEB_(part, name)                                                  \
  static std::string name(const ::practice::WebRequest&, Lord&);                 \
  SAMPLE_ADDED_(name) = (::practice::sampleBook().byWebPart[part] = name, true); \
  static std::string name(const ::practice::WebRequest& request, Lord& lord)
