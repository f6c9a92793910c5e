// How many players use each general, and what they say of the recommended formations.

#include "host/server/sample.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kPlayers = 2000, kHot = 3, kPage = 5;

struct Board {
  std::vector<FormationComment> comments;  // the newest first
  bool written = false;

  Board() {
    const std::pair<const char*, const char*> kSaid[] = {
        {"江东小霸王", "前排够硬，过关很稳。"}, {"卧龙岗主", "先把主将的战法升上去，伤害高很多。"},
        {"白马义从", "平民也凑得齐，推荐。"},   {"铜雀春深", "遇到谋士多的阵容有点吃力。"},
        {"西凉铁骑", "竞技场里也好用。"},       {"常山少年", "换上精锐兵种以后更强。"},
        {"洛阳纸贵", "后期要换人，前期够用。"},
    };
    for (auto [writer, text] : kSaid) comments.push_back({next(), u32(next() * 37 % 90), 0, writer, text});
  }
  i64 next() const { return comments.size() + 1; }
};

Board& boardOf(Reply& reply, u32 formationId) { return reply.kept<std::map<u32, Board>>()[formationId]; }

}  // namespace

SAMPLE(Packet_C2S_GeneralUsedInfo) {
  Packet_S2C_GeneralUsedInfo all;
  all.pageMark = -1;
  for (u32 id = 1; id <= 31; ++id) all.usage.push_back({id, id * 373 % 900});
  for (u32 id = 1701; id <= 1704; ++id) all.usage.push_back({id, 100});
  reply.answer<Packet_S2C_GeneralUserNum>(kPlayers);
  reply(all);
}

SAMPLE(Packet_C2S_RequestFormationEvaluate) {
  const Board& board = boardOf(reply, request.formationId);
  Packet_S2C_FormationEvaluateRequestBack page;
  page.evaluated = board.written;
  page.total = board.comments.size();
  if (request.start == 0) {
    page.comments = board.comments;
    std::stable_sort(page.comments.begin(), page.comments.end(),
                     [](const auto& a, const auto& b) { return a.praiseCount > b.praiseCount; });
    page.comments.resize(page.hotCount = kHot);
    page.comments.push_back(board.comments.front());
  } else {
    for (u32 i = request.start - 1; i < page.total && page.comments.size() < kPage; ++i)
      page.comments.push_back(board.comments[i]);
  }
  reply(page);
}

SAMPLE(Packet_C2S_FormationEvaluate) {
  Board& board = boardOf(reply, request.formationId);
  board.comments.insert(board.comments.begin(), {board.next(), 0, 0, reply.lord.name, std::string(request.text)});
  board.written = true;
  reply(Packet_S2C_FormationEvaluateBack());
}

SAMPLE(Packet_C2S_PraiseFormationEvaluate) {
  for (FormationComment& comment : boardOf(reply, request.formationId).comments) {
    if (comment.commentId != request.evaluationId) continue;
    comment.praised = !comment.praised;
    comment.praiseCount += comment.praised ? 1 : -1;
  }
  reply(Packet_S2C_FormationEvaluatePraiseBack());
}
