#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class NavAgent;

/// People and vehicles that cross a field from both sides while boxes appear on it, bar the way, and vanish
/// again: paths, steering and obstacles at work together. The scripted run of the crowd reads what came of
/// it.
class CrowdField final : public Component {
public:
    Ref<Object> person, vehicle, box;  // each is copied
    int people = 300, vehicles = 8;
    float boxesUntil = 40;  // seconds

    // For scripts.
    int arrived = 0;
    int boxes = 0;  // that stand now
    int boxesSoFar = 0;
    int caught = 0;                 // agents found inside a box that had given them time to leave
    std::string GetPlaces() const;  // where some of them are: the same for the same seed

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<CrowdField>& c);

private:
    Routine Play();
    Routine ShowBox();
    void Send(Ref<Object> original, bool isFromWest, Vec3 place);

    List<Ref<NavAgent>> agents;
};

}  // namespace rovane
