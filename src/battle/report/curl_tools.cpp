/*
 * Downloads battle reports over HTTP and turns them into report objects. Each getter has fetchBody
 * build the address and load the file, inflates the body if it starts like gzip, and has
 * decodeReport read it; release() then hands the object to the caller. A failed download travels
 * on as an empty string and ends as a null report. The getter for new group battles also records
 * the kind of report in GlobelValue.
 */
#include "battle/report/curl_tools.h"

#include <zlib.h>

#include "net/web/transfer.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "state/globel_value.h"

namespace battle {
namespace {

// A report lies in a folder named after the start of its id: 123456789 is looked for as
// 123456/123456789.dat. A shorter id is refused.
constexpr size_t kFolderLetters = 6;
constexpr size_t kLongestBody = 1 << 20;
constexpr std::string_view kGzipStart = "\x1f\x8b\x08";
// For zlib this is the largest window, 15, plus 16 to expect a gzip header instead of a zlib one.
constexpr int kGzipWindowBits = 31;

// Host and id may come from another player's chat link; neither may lead to another file than a report.
bool namesAReport(const std::string& host, const std::string& id) {
  return id.size() >= kFolderLetters && !host.empty() && host.find_first_of("?#@\\%") == std::string::npos &&
         host.find("..") == std::string::npos;
}

// Empty on any failure.
std::string fetchBody(const std::string& host, const std::string& id, CCMyCurlTools::Wanted wanted) {
  if (!namesAReport(host, id)) return {};
  web::Transfer transfer;
  transfer.url = strf("http://%s/BattleReport/%s/%s.dat", host.c_str(),
                      web::escapePathPiece(id.substr(0, kFolderLetters)).c_str(), web::escapePathPiece(id).c_str());
  transfer.timeoutSeconds = settings::number("battle.report_seconds");
  transfer.maxBytes = kLongestBody;
  // An empty `wanted` can't be called, so the transfer then runs without a progress check.
  if (wanted) transfer.progress = [&](i64, i64) { return wanted(); };
  logDebug("curlPath=%s", transfer.url.c_str());
  web::Reply reply = web::perform(transfer);
  logDebug("HttpHeader:\n%s", reply.headerData.c_str());
  return reply.ok() && reply.status == 200 ? std::move(reply.body) : "";
}

template <class Report>
Report* decodeBody(std::string body, const std::string& id) {
  return decodeReport<Report>(CCMyCurlTools::unpacked(std::move(body)), id).release();
}

}  // namespace

int CCMyCurlTools::gzip_uncompress(const char* in, int inLen, char* out, int outCap) {
  std::fill_n(out, std::min(outCap, 4), 0);
  z_stream stream{};
  if (inflateInit2(&stream, kGzipWindowBits) != Z_OK) return 0;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in));
  stream.avail_in = inLen;
  stream.next_out = reinterpret_cast<Bytef*>(out);
  stream.avail_out = outCap;
  // The result isn't examined: whatever was written before an error or a full buffer counts, and
  // avail_out tells how much that is.
  inflate(&stream, Z_SYNC_FLUSH);
  inflateEnd(&stream);
  return outCap - stream.avail_out;
}

std::string CCMyCurlTools::unpacked(std::string body) {
  if (!body.starts_with(kGzipStart)) return body;
  std::string file(kLongestInflated, '\0');
  // Cuts the buffer to the bytes produced; a stream that gives none leaves an empty file.
  file.resize(gzip_uncompress(body.data(), body.size(), file.data(), file.size()));
  return file;
}

PersonalBattleData* CCMyCurlTools::getPersonalBattleData(Text host, Text reportId, Wanted wanted) {
  std::string body = fetchBody(host, reportId, wanted);
  logDebug("fileData=%x", unsigned(body.size()));
  // Noted now because the body is moved away on the next line.
  const bool packed = body.starts_with(kGzipStart);
  const std::string file = unpacked(std::move(body));
  if (file.empty()) return nullptr;
  packed ? logDebug("........strDst[0]=%d,strDst[1]=%d", file[0], file[1])
         : logDebug("........fileData[0]=%d", file[0]);
  return decodeReport<PersonalBattleData>(file, reportId).release();
}

GroupBattleData* CCMyCurlTools::getGroupBattle(Text host, Text reportId, Wanted wanted) {
  return decodeBody<GroupBattleData>(fetchBody(host, reportId, wanted), reportId);
}

GroupBattleDataNew* CCMyCurlTools::getGroupBattleNew(Text host, Text reportId, Wanted wanted) {
  std::string body = fetchBody(host, reportId, wanted);
  // Leaves groupBattleDataType untouched when nothing was loaded, whereas a file that can't be
  // decoded sets it to 0.
  if (body.empty()) return nullptr;
  auto* report = decodeBody<GroupBattleDataNew>(std::move(body), reportId);
  GlobelValue::groupBattleDataType = report ? GroupBattleDataNew::kKind : 0;
  return report;
}

ChallengeBattle* CCMyCurlTools::getChallengeBattle(Text host, Text reportId, Wanted wanted) {
  return decodeBody<ChallengeBattle>(fetchBody(host, reportId, wanted), reportId);
}

}  // namespace battle
