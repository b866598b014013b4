#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Shows and hides objects, many of them a few at a time, so that no frame builds them all.
class TurnOnOffObject final : public Component {
public:
    List<Ref<Object>> listObject = List<Ref<Object>>::Empty();
    bool GetListFromChildren = false;  // shows its own children in place of the list
    int numObjectTurnOnEachFrame = 0;  // below 1: all at once

    void TurnOn();
    void TurnOff();  // those of the list, whatever it shows

    static void Describe(Class<TurnOnOffObject>& c);

private:
    const Ref<Object>* GetShown(int index) const;
    Routine TurnOnInBatches();
};

}  // namespace rovane
