#pragma once

#include <cstddef>

#include "core/Class.h"

namespace rovane {

/// A name of the content that the program's code says itself:
///
///     MessagePopup::Create(L("Mes_NotEnoughItem"_text));
///
/// It is a plain text, but each of them is in a list, and `rovane --check` reports those that lead nowhere.
struct CodeName {
    CodeName(Names kind, const char* name) : kind(kind), name(name), next(first) { first = this; }

    const Names kind;
    const char* const name;
    const CodeName* const next;
    static inline constinit const CodeName* first = nullptr;
};

template <std::size_t size>
struct Letters {
    consteval Letters(const char (&text)[size]) {
        for (std::size_t i = 0; i < size; ++i) all[i] = text[i];
    }
    char all[size]{};
};

template <Names kind, Letters name>
inline const CodeName Named{kind, name.all};

template <Letters name>
constexpr const char* operator""_text() {
    static_cast<void>(&Named<Names::Text, name>);  // which puts it into the list, before the program begins
    return name.all;
}
template <Letters name>
constexpr const char* operator""_template() {
    static_cast<void>(&Named<Names::Template, name>);
    return name.all;
}
template <Letters name>
constexpr const char* operator""_sprite() {
    static_cast<void>(&Named<Names::Sprite, name>);
    return name.all;
}
template <Letters name>
constexpr const char* operator""_sound() {
    static_cast<void>(&Named<Names::Sound, name>);
    return name.all;
}

}  // namespace rovane
