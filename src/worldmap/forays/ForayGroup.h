#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"
#include "worldmap/forays/ForayCharges.h"

namespace rovane {

class Label;

/// One of the two runs for supplies on the world map: how many times the scouts can still lead one, and when
/// they have rested for the next.
class ForayGroup : public Component {
public:
    void SetScanLabel();
    void Enable() { SetScanLabel(); }
    void SetProgressBar(int scout);

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<ForayGroup>& c);

protected:
    virtual ForayCharges GetCharges(const DailyActivity& activity) const = 0;
    virtual const Ref<Object>& GetBadge() const = 0;  // all charges are there

private:
    Ref<Label> TimeLabel;
    Ref<Sprite> sprite1, sprite2, sprite3;
    Ref<Object> particle;  // draws the eye while there is a charge
    Ticker updateGUIInterval{.period = 0.5f, .isUnscaled = true, .passed = 0.5f};
};

class FoodForay final : public ForayGroup {
public:
    Ref<Object> NotiFoodForay;
    Ref<Object> GemGrp;

    static void Describe(Class<FoodForay>& c);

private:
    ForayCharges GetCharges(const DailyActivity& activity) const override {
        return ForayCharges::OfFood(activity);
    }
    const Ref<Object>& GetBadge() const override { return NotiFoodForay; }
};

class PartForay final : public ForayGroup {
public:
    Ref<Object> NotiPartForay;

    void OnStart() override;
    static void Describe(Class<PartForay>& c);

private:
    ForayCharges GetCharges(const DailyActivity& activity) const override {
        return ForayCharges::OfParts(activity);
    }
    const Ref<Object>& GetBadge() const override { return NotiPartForay; }
};

}  // namespace rovane
