#pragma once

namespace generals {

// The kinds of soldier that a general has reinforced, from the server's pieces "kind,result|kind,result". A result
// that lies beyond the next kind means that the one between was reinforced too.
std::vector<int> reinforcedKinds(std::string_view text);

}  // namespace generals
