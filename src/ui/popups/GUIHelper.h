#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Lets scenes and templates show messages.
class GUIHelper final : public Component {
public:
    void CreateMessagePopup(std::string text);

    static void Describe(Class<GUIHelper>& c);
};

}  // namespace rovane
