#include "support/declared_requests.h"

#include <filesystem>

#include "engine/files.h"
#include "platform/log.h"
#include "support/paths.h"

// The requests as their headers declare them: `Quick<Packet_C2S_X, 12` or `BARE(Packet_C2S_Y, 13`.
static const std::map<u32, DeclaredRequest>& declarations() {
  static const auto& byId = *[] {
    auto* found = new std::map<u32, DeclaredRequest>;
    constexpr std::string_view kPrefix = "Packet_C2S_";
    for (const auto& file : std::filesystem::directory_iterator(paths::source() + "src/protocol/requests")) {
      const std::string text = *files::read(file.path().string());
      for (size_t at = 0; (at = text.find(kPrefix, at)) != text.npos; ++at) {
        const size_t name = at + kPrefix.size(), end = text.find_first_of(" ,:;>)", name);
        const u32 id = text[end] == ',' ? std::strtoul(&text[end + 1], nullptr, 10) : 0;
        const std::string base = text.substr(at - 6, 5);
        if (id > 0) (*found)[id] = {text.substr(name, end - name), base != "Quick" && base != "QUICK"};
      }
    }
    return found;
  }();
  return byId;
}

DeclaredRequest declarationOf(const std::string& request) {
  u32 id = 0;
  std::memcpy(&id, request.data(), sizeof id);
  const auto found = declarations().find(id);
  return found == declarations().end() ? DeclaredRequest{strf("request %u", id)} : found->second;
}

std::vector<std::string> ordersAmong(std::vector<std::string> requests) {
  std::erase_if(requests, [](const std::string& request) { return !declarationOf(request).isOrder; });
  return requests;
}

std::string namesOf(const std::vector<std::string>& requests) {
  std::string names;
  for (const std::string& request : requests) names += (names.empty() ? "" : " ") + declarationOf(request).name;
  return names;
}

std::string fieldsOf(const std::string& request) {
  std::string text;
  for (size_t at = sizeof(u32); at <= request.find_last_not_of('\0') && at < request.size(); ++at)
    text += strf("%02x", u8(request[at]));
  return text;
}
