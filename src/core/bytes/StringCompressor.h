#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

/// Compact text: Base64 of two lengths and an LZ4 block. JSON may come in this form everywhere.
namespace rovane::StringCompressor {

class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

std::string Compress(std::string_view text);
std::string Decompress(std::string_view text);  // throws Error, also above 64 MB

}  // namespace rovane::StringCompressor
