#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Keeps its object when scenes change; where one lives already, a later one goes.
class GameManagerLink final : public Component {
public:
    static inline Ref<GameManagerLink> instance;

    void OnCreate() override;
    static void Describe(Class<GameManagerLink>& c);
};

}  // namespace rovane
