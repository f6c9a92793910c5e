#pragma once

// The game's files lie in two places: the storage, which it writes, and the package that it came with.
// Relative names are looked up in both, absolute paths taken as they are. Any thread may read and write.
namespace files {

constexpr size_t kLargestFile = 256 << 20;

enum class Order { StorageFirst, PackageFirst };

void setStorageRoot(std::string folder);
void setPackageRoot(std::string folder);
std::string storageRoot();  // ends with "/"; "" before it is set
std::string packageRoot();

// False for an absolute path and for one that climbs out of its root.
bool staysInside(std::string_view relativePath);

// Where the file is, or "" if it is nowhere.
std::string fullPath(std::string_view name, Order order = Order::StorageFirst);
bool exists(std::string_view name);
bool inPackage(std::string_view name);

// Nothing if the file is missing, unreadable or too large.
std::optional<std::string> read(std::string_view name, Order order = Order::StorageFirst);
std::optional<std::string> readFromPackage(std::string_view name);

// Relative names go to the storage. Makes the folders, writes aside and renames: nobody ever finds half a file.
// A `lasting` one is whole even if the phone dies in the next seconds. That takes time; it is for downloads.
bool write(std::string_view name, std::string_view bytes, bool lasting = false);
void removeUnfinished();  // at the start: what a run that was cut off has left in the storage
bool remove(std::string_view name);
bool makeFolders(std::string_view folder);

// The engine's one kind of preference; written at once.
bool preference(std::string_view key, bool otherwise);
void setPreference(std::string_view key, bool value);

// While on, missing pictures, sheet frames and bitmap fonts have stand-ins. Real files always win.
void setStandIns(bool on);
bool standIns();

}  // namespace files
