#pragma once

#include <string>

namespace rovane {

/// The file or folder of that name beside the running program.
std::string BesideProgram(const std::string& name);

/// What came with the program: here, or where it was built.
std::string FindContentFolder();

/// Where this user's games are kept; empty when he has no home.
std::string FindPlayerFolder();

/// Where his own web service keeps the accounts; empty as well.
std::string FindServiceFolder();

/// Makes it if it is missing, and for its owner alone: names of files there are keys to accounts. Throws
/// std::runtime_error, with the reason, when nothing can be kept there.
void MakeFolder(const std::string& folder);

/// Two programs would overwrite what they keep there. Taken, it is this one's until it ends; false: another
/// one has it. Some disks know no locks: there each may take it, and it always counts as taken.
bool TakeFolder(const std::string& folder);
bool IsFolderTaken(const std::string& folder);

}  // namespace rovane
