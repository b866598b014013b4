#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// A player of the arena: the sign of his rank, and his name.
class PVPItem final : public Component {
public:
    void Set(const std::string& rankName, const std::string& playerName);

    static void Describe(Class<PVPItem>& c);

private:
    Ref<Sprite> AvatarSprt;
    Ref<Sprite> LevelSprt;
    Ref<Label> NameLbl;
};

}  // namespace rovane
