// How units find each other.

#include <array>
#include <cmath>

#include "battle/control/UnitRegister.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitPlaces.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/physics/Physics.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

namespace {

using ColliderBuffer = std::array<Ref<Collider>, 30>;

// Kinds for which IsTargetInRange keeps no position to chase.
constexpr UnitKinds People{UnitType::ZOMBIE, UnitType::SOLIDER, UnitType::ALLIED};

float GetSquaredLength(Vec3 v) {
    return Dot(v, v);
}

/// Height up to which a unit reaches another as if both stood on one floor.
float GetMinHeightToCheck() {
    // Without GeneralAI the limit is 0, so only places at exactly the same height count as one
    // floor.
    const Shared<OtherConfig>& other = Single<GameConfig>().OtherCfg;
    return other->GeneralAI ? other->GeneralAI->MinHeightToCheck : 0;
}

bool IsOneOf(const UnitBase* unit, UnitKinds kinds) {
    return unit && kinds.Has(unit->unitType) && unit->IsAlive();
}

}  // namespace

/// Zombies are many, so they stand in cells; all others are asked one by one.
template <class Test>
const UnitList& UnitBase::Gather(UnitKinds kinds, Vec3 point, float reach, Test test) {
    // The result lives in the unit and its next radius search overwrites it. Whoever needs it
    // longer must copy it.
    radiusResult.Clear();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (!units) return radiusResult;
    if (kinds.Has(UnitType::ZOMBIE)) {
        const UnitList& all = units->GetAllUnits();
        // The numbers are positions in this very list, and the cells are shared by all units, so
        // the same list has to be passed whenever they are asked. Other kinds wanted along with
        // zombies are found here too.
        for (const int i : Single<UnitPlaces>().Find(all, point, reach, test))
            if (IsOneOf(all[i].Get(), kinds)) radiusResult.Add(all[i]);
    } else {
        for (const Ref<UnitBase>& unit : units->GetCombatUnits())
            if (IsOneOf(unit.Get(), kinds) && test(unit->GetObject().GetPosition())) radiusResult.Add(unit);
    }
    FilterTargetable(radiusResult);
    return radiusResult;
}

void UnitBase::FilterTargetable(UnitList& units) const {
    const Ref<UnitRegister> everybody = UnitRegister::Instance();
    if (!everybody || !everybody->GetTargetExceptions() || units.IsEmpty()) return;
    std::erase_if(units.Items(), [&](const Ref<UnitBase>& unit) {
        // Depends on the kind of the searching unit, so two units may get different answers for
        // the same place.
        return unit && !everybody->CanTarget(unitType, unit->unitType);
    });
}

const UnitList& UnitBase::FindUnitsInRadius(float radius, UnitKinds kinds) {
    return FindUnitsInRadius(GetObject().GetPosition(), radius, kinds);
}

const UnitList& UnitBase::FindUnitsInRadius(Vec3 point, float radius, UnitKinds kinds) {
    return Gather(kinds, point, radius, [&](Vec3 place) {
        // Squares save the root but would turn a radius of -3 into 9, so a negative one is refused
        // first. A unit exactly on the edge counts as inside.
        return radius >= 0 && GetSquaredLength(place - point) <= radius * radius;
    });
}

const UnitList& UnitBase::FindUnitsInRadius(const Collider& around, float radius, UnitKinds kinds) {
    const Bounds& box = around.GetBounds();
    const float reach = radius + std::max(box.size.x, box.size.z) / 2;
    Gather(kinds, box.center, reach, [&](Vec3 place) {
        // Measured from the surface of the box, not its centre, and along the ground only. A place
        // inside the box is at distance 0.
        Vec3 way = place - box.ClosestPoint(place);
        way.y = 0;
        return GetSquaredLength(way) <= radius * radius;
    });
    // The unit may well have found itself. The two searches above leave it in.
    radiusResult.Remove(this);
    return radiusResult;
}

const UnitList& UnitBase::FindUnitsOfKinds(UnitKinds kinds) {
    // A list of its own, so a radius result stays intact. The targeting exceptions are not applied
    // here.
    kindResult.Clear();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (!units) return kindResult;
    for (const Ref<UnitBase>& unit :
         kinds.Has(UnitType::ZOMBIE) ? units->GetAllUnits() : units->GetCombatUnits())
        if (IsOneOf(unit.Get(), kinds)) kindResult.Add(unit);
    return kindResult;
}

bool UnitBase::IsClearOfUnits(float radius, const UnitList& units, const UnitBase& unit) {
    const Vec3 place = unit.GetObject().GetPosition();
    // A unit that is itself in the list is never clear, being at distance 0 from itself.
    for (const Ref<UnitBase>& other : units)
        if (other && GetSquaredLength(other->GetObject().GetPosition() - place) <= radius * radius)
            return false;
    return true;
}

const UnitList& UnitBase::FindUnitsClearOfTeamUnits(float radius, UnitKinds kinds, float clearRadius,
                                                    UnitKinds friendKinds) {
    const UnitList& found = FindUnitsInRadius(radius, kinds);
    // `found` still refers to radiusResult, while this fills kindResult. Another radius search at
    // this point would overwrite what the loop below reads.
    FindUnitsOfKinds(friendKinds);
    // Only the own team remains. This unit is among them if its kind is in friendKinds, and then
    // whatever stands close to it drops out as well.
    std::erase_if(kindResult.Items(), [&](const Ref<UnitBase>& unit) { return unit->TeamID != TeamID; });
    clearResult.Clear();
    for (const Ref<UnitBase>& unit : found)
        if (IsClearOfUnits(clearRadius, kindResult, *unit)) clearResult.Add(unit);
    return clearResult;
}

Ref<UnitBase> UnitBase::FindNearestUnit(float radius, UnitKinds kinds) {
    return FindNearestUnit(GetObject().GetPosition(), radius, kinds);
}

Ref<UnitBase> UnitBase::FindNearestUnit(Vec3 point, float radius, UnitKinds kinds) {
    // The circle lies around `point`, but nearest means nearest to this unit. Of two equally near
    // the earlier one stays.
    const Vec3 place = GetObject().GetPosition();
    Ref<UnitBase> nearest;
    float least = 0;
    for (const Ref<UnitBase>& unit : FindUnitsInRadius(point, radius, kinds)) {
        const float distance = GetSquaredLength(unit->GetObject().GetPosition() - place);
        if (nearest && distance >= least) continue;
        nearest = unit;
        least = distance;
    }
    return nearest;
}

bool UnitBase::CollectUnitsInSphere(float radius, UnitKinds kinds, LayerMask layers, UnitList* found) {
    // Room for 30 colliders, which bounds what one search can take in.
    ColliderBuffer buffer;
    const int count = Physics::OverlapSphere(GetObject().GetPosition(), radius, layers, buffer);
    bool isAny = false;
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit = buffer[std::size_t(i)]->GetObject().Get<UnitBase>();
        if (!unit || unit->IsDead() || !kinds.Has(unit->unitType)) continue;
        isAny = true;
        // Without a list the first match settles the answer. With one, matches are added to what
        // it already holds.
        if (!found) break;
        found->Add(unit);
    }
    return isAny;
}

bool UnitBase::HasLineOfSight(const UnitBase& other) const {
    static const LayerMask cover = LayerMask::Of({"ObstacleGunFire"});
    constexpr Vec3 eyes{0, 1, 0};
    // The line runs 1 above both places, and just the one layer counts as cover.
    return !Physics::IsBlocked(GetObject().GetPosition() + eyes, other.GetObject().GetPosition() + eyes,
                               cover);
}

Ref<Collider> UnitBase::GetCollider() const {
    // Kept after the first lookup. While there is none, each call looks again.
    if (!collider) collider = GetObject().Get<Collider>();
    return collider;
}

std::optional<UnitBase::Reach> UnitBase::MeasureFrom(Vec3 point) const {
    const Ref<Collider> body = GetCollider();
    if (!body) return std::nullopt;
    const Vec3 nearest = body->GetBounds().ClosestPoint(point);
    Vec3 way = nearest - point;
    // A small difference in height is ignored: with a limit of 2 and a nearest point 3 away and
    // 1.5 up, the squared distance is 9 instead of 11.25.
    if (std::abs(GetObject().GetPosition().y - point.y) <= GetMinHeightToCheck()) way.y = 0;
    return Reach{nearest, GetSquaredLength(way)};
}

bool UnitBase::IsTargetInRange() {
    if (!unitWeapon || !HasLiveTarget() || !CanAttacking) return false;
    const std::optional<Reach> reach = target->MeasureFrom(GetObject().GetPosition());
    if (!reach) return false;
    // For anything but people the nearest point is remembered for the chase. That happens before
    // the range is tested, so it is there for a target still out of reach.
    chased = People.Has(target->unitType) ? nullptr : target;
    bestPosition = reach->nearest;
    const float range = unitWeapon->GetRange();
    // Range first, so the line of sight is not traced for a target that is too far away.
    return reach->squaredDistance <= range * range && SeesToHit(*target, *unitWeapon);
}

/// People with guns look before they shoot; what strikes needs no clear line.
bool UnitBase::SeesToHit(const UnitBase& other, const UnitWeapon& weapon) const {
    if (IsSoldierOrAllied()) {
        const auto* const soldier = dynamic_cast<const SoliderBase*>(this);
        // An ally that is no SoliderBase cannot count as melee and needs a clear line.
        return (soldier && soldier->isMeleeUnit) || HasLineOfSight(other);
    }
    // A zombie needs a clear line if its weapon does; units that are neither people nor zombies
    // strike without one.
    return !IsZombie() || !weapon.NeedsLineOfSight() || HasLineOfSight(other);
}

std::optional<Vec3> UnitBase::GetBestPositionToChasing(const Ref<UnitBase>& unit) const {
    // Answers for the unit that IsTargetInRange last remembered, and for no other.
    return chased && chased == unit ? std::optional(bestPosition) : std::nullopt;
}

Ref<UnitBase> UnitBase::FindBestTargetForWeapon(const UnitWeapon& weapon, UnitKinds kinds) {
    const Vec3 place = GetObject().GetPosition();
    const float range = weapon.GetRange();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    ColliderBuffer buffer;
    // The sphere reaches 2 beyond the range and merely gathers candidates; MeasureFrom decides
    // below.
    const int count = Physics::OverlapSphere(place, range + 2, LayerIds::NotZombieMask, buffer);
    for (int i = 0; i < count; ++i) {
        const Ref<UnitBase> unit = buffer[std::size_t(i)]->GetObject().Get<UnitBase>();
        if (!unit || unit->IsDead() || !kinds.Has(unit->unitType)) continue;
        if (units && !units->CanTarget(unitType, unit->unitType)) continue;
        const std::optional<Reach> reach = unit->MeasureFrom(place);
        // Takes the first that fits in the order the colliders come, not the nearest. The limit is
        // slightly looser than in IsTargetInRange: with a range of 5, squared distances just under
        // 25.1 still pass.
        if (reach && reach->squaredDistance - range * range < 0.1f && SeesToHit(*unit, weapon)) return unit;
    }
    return nullptr;
}

}  // namespace rovane
