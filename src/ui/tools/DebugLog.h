#pragma once

/// Diagnostic notes of game code, by kind. The game that players have keeps none of them, so callers may note
/// whatever helps; what must be seen goes to Log.
namespace rovane::DebugLog {

template <class... A>
void Log(const A&...) {}
template <class... A>
void LogBattle(const A&...) {}
template <class... A>
void LogInfo(const A&...) {}
template <class... A>
void LogError(const A&...) {}
template <class... A>
void LogClick(const A&...) {}
inline void Flush() {}

}  // namespace rovane::DebugLog
