#pragma once

#include "core/Class.h"

namespace rovane {

/// The radio tower: its log, and when people arrive at the gate.
struct RadioInfo {
    struct RadioItem {
        RadioItem() = default;
        /// A random message of that moment; its survivor comes 2 or 3 seconds later.
        explicit RadioItem(DateTime time);

        std::string Avatar;
        std::string Name;
        std::string Content;
        bool State = false;
        DateTime LogTime;
        DateTime ArrivedTime;
        std::string AnswerContent;

        static void Describe(Class<RadioItem>& c);
    };

    List<Shared<RadioItem>> ListRadioItem = List<Shared<RadioItem>>::Empty();
    DateTime LastCallTime;
    DateTime ArrivedSurTime;  // since when people gather; none: the gate is full
    int ExtraSurvivor = 0;    // waiting beyond that

    /// The base map must be drawn anew. Times may differ by 5 seconds. Called by nothing.
    static bool CheckDifferent(const Shared<RadioInfo>& a, const Shared<RadioInfo>& b);

    static void Describe(Class<RadioInfo>& c);
};

}  // namespace rovane
