#pragma once

namespace rovane {

/// What a platform service answers with. A routine can await it; like everything that others send, it shows
/// in a frame after the one in which it came.
class PlatformAnswer {
public:
    bool IsDone() const;
    void Deliver();  // it is complete

private:
    int deliveredIn = -1;
};

}  // namespace rovane
