#pragma once

#include <string>

namespace rovane {

/// The pack of tables as a slip of its makers leaves it: whole, with the hash that the manifest gives, and
/// yet one table ends halfway. For tests of what players see then.
class BrokenTable {
public:
    /// `folder`: where `pack` has written what the server of tables offers. Throws std::runtime_error.
    BrokenTable(const std::string& folder, const std::string& table);

    /// What that server answers now, in place of the sound `bytes`.
    void Spoil(std::string_view address, std::string& bytes) const;

private:
    std::string pack, manifest;
};

}  // namespace rovane
