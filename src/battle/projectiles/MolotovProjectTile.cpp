/*
 * Turns the landing into a burning area taken from the pool, which stays behind when the
 * projectile itself goes back. OnImpact gives the area's collider and flames the same size, starts
 * a looping sound, and passes the weapon's effect to the fire's TriggerEffect together with the
 * layers, time and team it works with.
 */
#include "battle/projectiles/MolotovProjectTile.h"

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/scripting/triggers/TriggerEffect.h"
#include "battle/units/UnitEffect.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/CodeName.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Particles.h"

namespace rovane {

void MolotovProjectTile::OnImpact(Vec3 point) {
    // Without a weapon or its configuration the basic fire is used.
    const bool isFine =
        weapon && weapon->GetWeaponCfg() && weapon->GetWeaponCfg()->Rarity >= RarityType::EPIC;
    const Ref<Object> fire = ObjectPoolManager::Spawn(isFine ? "Prefabs/Triggers/MolotovFire_Epic1"_template
                                                             : "Prefabs/Triggers/MolotovFire_Basic1"_template,
                                                      point);
    if (!fire || !wInfo) return ReturnToPool();
    // Collider and flames share this value, so what is seen matches what burns: an AOERange of 6
    // gives 3.
    const float radius = wInfo->AOERange / 2;
    if (const Ref<SphereCollider> area = fire->Get<SphereCollider>()) area->SetRadius(radius);
    for (const Ref<Particles>& flames : fire->GetAllInChildren<Particles>()) flames->sizeScale = radius;
    // A pooled fire may still carry the source added in an earlier use; adding one each time would
    // pile them up.
    Ref<AudioSource> sound = fire->Get<AudioSource>();
    if (!sound) sound = fire->Add<AudioSource>();
    sound->clip = clip;
    sound->loop = true;
    sound->Play();

    const Ref<TriggerEffect> burning = fire->Get<TriggerEffect>();
    if (burning && wInfo->EffectConfig && wInfo->EffectConfig->Effect) {
        static const LayerMask soldiers = LayerMask::Of({"Solider"}), zombies = LayerMask::Of({"Zombie"});
        // When the player raids, the fire is meant for soldiers, in other modes for zombies.
        const bool isRaid = BaseManager::Instance()->GetPlayMode() == EPlayMode::PVPAtk;
        burning->source = source;
        burning->SetEffect(*UnitWeapon::CreateEffect(*wInfo, weapon)->Config, isRaid ? soldiers : zombies,
                           wInfo->EffectConfig->Effect->Duration, team);
    }
    ReturnToPool();
}

void MolotovProjectTile::Describe(Class<MolotovProjectTile>& c) {
    c.Base<ProjectTile>();
    FIELD(clip);
}
COMPONENT(MolotovProjectTile);

}  // namespace rovane
