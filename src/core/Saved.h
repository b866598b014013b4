#pragma once

#include <string>
#include <string_view>

/// Small values that outlive the program: settings, what was shown once. A value of another kind reads as
/// missing.
namespace rovane::Saved {

int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = {});
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);
bool Has(std::string_view key);
void Delete(std::string_view key);

/// Keeps the values of the current Host in this file from now on, and takes over what stands there. A broken
/// file is reported, put aside as FILE.broken and begun anew. Without this call they live in memory alone.
void Open(const std::string& file);
/// Replaces the file when something changed, whole or not at all. False and logged when that failed; the next
/// call tries again.
bool Flush();

}  // namespace rovane::Saved
