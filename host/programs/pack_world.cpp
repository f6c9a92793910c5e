// pack_world <sources> <settings.ini> <package folder>
#include "engine/files.h"
#include "host/packer/packer.h"
#include "platform/settings.h"

int main(int argc, char** argv) try {
  namespace fs = std::filesystem;
  if (argc != 4) throw std::runtime_error("usage: pack_world <sources> <settings.ini> <package folder>");
  const auto settingsText = files::read(fs::absolute(argv[2]).string());
  if (!settingsText) throw packer::Error(argv[2], 0, "can not be read");
  // Read and loaded before packing, so an unreadable file ends the program before packFolder()
  // runs.
  settings::load(*settingsText);

  packer::packFolder(argv[1], argv[3]);
  // The practice server loads this copy from its package. Without overwrite_existing, packing into
  // the same folder again would throw.
  fs::copy_file(argv[2], fs::path(argv[3]) / "settings.ini", fs::copy_options::overwrite_existing);
  return 0;
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
