#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Its root object lives on when scenes change. A scene that brings another one of the same name finds it
/// there already: the newcomer goes.
class Kept final : public Component {
public:
    void OnCreate() override;
    static void Describe(Class<Kept>& c);
};

}  // namespace rovane
