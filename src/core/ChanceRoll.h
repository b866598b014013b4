#pragma once

namespace rovane {

/// A chance in percent. Other kinds of luck override `Roll`.
class ChanceRoll {
public:
    explicit ChanceRoll(int percent) : Percent(percent) {}
    virtual ~ChanceRoll() = default;
    void SetPercent(int percent) { Percent = percent; }
    int GetPercent() const { return Percent; }
    virtual bool Roll();

protected:
    int Percent;
};

}  // namespace rovane
