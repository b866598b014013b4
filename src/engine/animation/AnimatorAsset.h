#pragma once

#include <cstdint>

#include "engine/animation/AnimId.h"
#include "engine/animation/AnimationClip.h"
#include "engine/resources/Asset.h"

namespace rovane {

class StateBehaviour;
struct BehaviourClass;

/// A state machine, shared by all who use it. Its file under content/animators:
///
///     {"parameters": {"attack": "trigger", "attack_speed": 1.0, "walk": false, "action_type": 0},
///      "states": {
///        "idle": {"clip": "Idle", "loop": true, "offset": "cycle_offset"},
///        "shoot": {"clip": "Shoot", "speed": "attack_speed",
///                  "behaviours": [{"is": "PlayParticleOnEnter", "set": {"FXName": "FX_Muzzle"}}]}},
///      "moves": [{"to": "shoot", "when": ["attack"]}, {"from": "shoot", "to": "idle", "at": 1}],
///      "clips": {"Shoot": {"length": 0.6, "events": [{"at": 0.2, "send": "HitEvent", "args": [1]}],
///                          "poses": {"arm": [[0, [0, 0, 0]], [0.2, [-80, 0, 0], [0, 0.1, 0]]]}}}}
///
/// The first state is the start. `from` is a name or a list of them; without it a move leads from anywhere,
/// and from its own goal when a trigger asks for it; but none leaves a state that is `last`. `when` lists
/// what must hold at once: triggers, "walk",
/// "!walk", "speed > 0.1"; `at`: this share of the clip has passed; `blend`: seconds until the new pose
/// holds. A key of a pose is its time, the angles on top of the joint's rest, and how far the joint moves.
/// With "like" another file comes first: this one replaces what has the same name, and its moves are tried
/// before those.
class AnimatorAsset {
public:
    struct Parameter {
        enum class Kind : unsigned char { Trigger, Bool, Int, Float };
        std::string name;
        AnimId id;
        Kind kind = Kind::Trigger;
        float initial = 0;
    };
    struct Condition {
        enum class Test : unsigned char { IsSet, IsNotSet, Above, Below, Equal, NotEqual };
        int parameter = 0;
        Test test = Test::IsSet;
        float value = 0;
    };
    struct Move {
        std::vector<int> from;  // none: from anywhere
        int to = 0;
        float at = -1;  // below 0: at any time
        float blend = 0.1f;
        std::vector<Condition> conditions;
    };
    struct Behaviour {
        const BehaviourClass* type;
        Shared<StateBehaviour> original;
        Shared<StateBehaviour> Copy() const;  // for one animator
    };
    struct State {
        std::string name;
        int clip = -1;  // none: no pose and no end
        bool loops = false;
        bool isLast = false;
        float speed = 1;
        int speedParameter = -1;   // multiplies the speed
        int offsetParameter = -1;  // share of the clip at which a loop begins
        std::vector<int> moves;    // that can leave it, in the order in which they are tried
        bool hasTimedMoves = false;
        std::uint64_t tested = 0;  // which parameters its moves ask for: the bits of all
        std::vector<Behaviour> behaviours;
    };

    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Move> moves;
    std::vector<AnimationClip> clips;

    int FindParameter(AnimId id) const;  // -1: none
    /// From the 65th parameter on some share a bit; whoever goes by it only looks too often.
    static std::uint64_t GetBit(int parameter) { return std::uint64_t(1) << (parameter & 63); }
    int FindClip(std::string_view name) const;

    static constexpr const char* folders[] = {"animators"};
    static Shared<AnimatorAsset> ReadAsset(const AssetFile& file);
};

}  // namespace rovane
