#pragma once

#include <string>

namespace rovane {

/// Where the service of these accounts answers, or did last: "http://127.0.0.1:8420". Empty: there was none.
/// People who share a machine have one each, so the usual port may be somebody else's.
std::string ReadServiceAddress(const std::string& folder);

/// The same while it runs, else empty: by now somebody else's may answer there.
std::string FindService(const std::string& folder);

/// Throws std::runtime_error when it cannot be kept there.
void WriteServiceAddress(const std::string& folder, const std::string& address);

}  // namespace rovane
