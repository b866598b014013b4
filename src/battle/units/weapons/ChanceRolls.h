#pragma once

#include "core/ChanceRoll.h"
#include "core/Shared.h"

namespace rovane {

/// Every roll stands for itself.
class PlainRandomGenerator final : public ChanceRoll {
public:
    using ChanceRoll::ChanceRoll;
};

/// Grows with every failure until it succeeds, so that neither luck nor bad luck lasts. From 1 to 40 percent.
class PseudoRandomGenerator final : public ChanceRoll {
public:
    explicit PseudoRandomGenerator(int percent);
    bool Roll() override;

private:
    int attemptCount = 0;  // since the last success
};

/// The growing kind where it is wanted and possible.
Shared<ChanceRoll> MakeChanceRoll(int percent, bool isPseudo);

}  // namespace rovane
