#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Leads straight into the next battle.
class LoadNextSceneHelper final : public Component {
public:
    std::string SceneName;
    std::string Message;  // key, shown meanwhile

    void LoadScene();

    static void Describe(Class<LoadNextSceneHelper>& c);
};

}  // namespace rovane
