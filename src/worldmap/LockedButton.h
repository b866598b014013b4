#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// A button that may not be open yet: then it looks locked, and says when it opens.
class LockedButton final : public Component {
public:
    void Set(const std::string& need);  // what is missing; empty: it is open

    void OnCreate() override;
    static void Describe(Class<LockedButton>& c);

private:
    Ref<Sprite> box;
    List<Ref<Object>> open;  // what stands on it then
    Ref<Object> locked;      // and until then
    Ref<Label> needLabel;
    std::string openStyle;
};

}  // namespace rovane
