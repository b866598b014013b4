#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Switches its own object, or the box on it, for animations and events.
class EnableHelper final : public Component {
public:
    void enableCollider() { EnableBox(true); }
    void disableCollider() { EnableBox(false); }
    void showGO() { GetObject().SetActive(true); }
    void hideGO() { GetObject().SetActive(false); }

    static void Describe(Class<EnableHelper>& c);

private:
    void EnableBox(bool isEnabled);
};

}  // namespace rovane
