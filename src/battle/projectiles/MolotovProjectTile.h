#pragma once

#include "battle/projectiles/ProjectTile.h"
#include "engine/resources/Asset.h"

namespace rovane {

class AudioClip;

/// Sets the ground on fire where it breaks.
class MolotovProjectTile final : public ProjectTile {
public:
    Asset<AudioClip> clip;  // of the fire

    static void Describe(Class<MolotovProjectTile>& c);

protected:
    void OnImpact(Vec3 point) override;
};

}  // namespace rovane
