#pragma once

// The names of the catalogue that come nearest to a wrong one, the best first.
std::vector<std::string> doorsLike(std::string_view name, size_t most = 8);
