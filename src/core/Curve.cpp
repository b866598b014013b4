/*
 * Evaluates a keyed curve by finding the first key later than the asked time and blending the
 * values and slopes of the two keys around it.
 */
#include "core/Curve.h"

#include "core/Class.h"

namespace rovane {

float Curve::At(float time) const {
    if (keys.IsEmpty()) return 0;
    if (!(time > keys.First().time)) return keys.First().value;  // also for not-a-number
    for (int i = 1; i < keys.Count(); ++i) {
        const CurveKey &from = keys[i - 1], &to = keys[i];
        // Of two keys at the same time the later one is passed over as well, so length below is
        // above zero.
        if (time >= to.time) continue;
        const float length = to.time - from.time;
        const float t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.outSlope +
               (3 * t2 - 2 * t3) * to.value + (t3 - t2) * length * to.inSlope;
    }
    return keys.Last().value;
}

void CurveKey::Describe(Class<CurveKey>& c) {
    FIELD(time);
    FIELD(value);
    FIELD(inSlope);
    FIELD(outSlope);
}

void Curve::Describe(Class<Curve>& c) {
    FIELD(keys);
}

}  // namespace rovane
