#pragma once

#include "core/FileTools.h"
#include "data/GameConfig.h"

namespace rovane {

/// The tables that the game is played with.
inline Dict<std::string> SampleTables() {
    Dict<std::string> texts;
    for (const std::string& name : GameConfig::GetTableNames())
        texts.Set(name,
                  ReadFile("content/tables/" + name + (name == "TextFilter" ? ".txt" : ".json")).value());
    return texts;
}

}  // namespace rovane
