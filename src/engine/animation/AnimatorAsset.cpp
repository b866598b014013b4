/*
 * Reads a state machine from its JSON file into an AnimatorAsset and answers lookups in it.
 * ReadAsset parses the bytes and lets an AnimatorReader fill a new asset: first with a copy of the
 * file named by "like", then with parameters, clips, states and moves in that order, because later
 * sections turn names from earlier ones into indices. At the end each state gets its own list of
 * the moves that can leave it. Entries refer to each other by index, so an entry must keep its
 * place once something may point to it.
 */
#include "engine/animation/AnimatorAsset.h"

#include <algorithm>
#include <charconv>

#include "core/Maths.h"
#include "core/Nearest.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/resources/CheckContent.h"
#include "engine/resources/FieldReader.h"

namespace rovane {

namespace {

using Parameter = AnimatorAsset::Parameter;
using Kind = Json::Node::Kind;

/// A slope with which the way through three keys neither overshoots nor halts, for each component.
Vec3 SlopeAt(Vec3 before, Vec3 here, Vec3 after, float timeBefore, float timeAfter) {
    // The harmonic mean of the slopes on both sides: 2 and 6 give 2 * 2 * 6 / 8 = 3, nearer to the
    // flatter one. Where a component turns back or stands still on one side, the product is not
    // above 0 and the slope stays 0, so the curve lies flat at the key. Both times must be above
    // 0; ReadTrack sees to that.
    Vec3 slope(0);
    for (int i = 0; i < 3; ++i) {
        const float in = (here[i] - before[i]) / timeBefore, out = (after[i] - here[i]) / timeAfter;
        if (in * out > 0) slope[i] = 2 * in * out / (in + out);
    }
    return slope;
}

// Fills one asset from one file. It keeps only references to both, so they must outlive it;
// ReadAsset uses it as a temporary for a single Read.
class AnimatorReader final : public Json::Reader {
public:
    AnimatorReader(const AssetFile& file, AnimatorAsset& made) : file(file), made(made) {}

    void Read(Json::Node root) {
        Expect(root, {"about", "like", "parameters", "states", "moves", "clips"});
        // The base arrives complete, its names already turned into indices. These stay right in
        // the copy because Renew replaces an entry in place and puts new names at the end.
        if (root["like"]) {
            const Asset<AnimatorAsset> base = file.Load<AnimatorAsset>(root["like"].Text());
            if (!base) Fail("there is no animator '" + std::string(root["like"].Text()) + "'");
            made = *base;
        }
        Each(root, "parameters", [&](std::string name, Json::Node node) { ReadParameter(name, node); });
        Each(root, "clips", [&](std::string name, Json::Node node) { ReadClip(name, node); });
        Each(root, "states", [&](std::string name, Json::Node node) { ReadState(name, node); });
        if (made.states.empty() && made.clips.empty()) Fail("neither states nor clips");

        // The order of the moves is the order in which they are tried, so the base's moves are set
        // aside and put back after the file's own. This shifts their indices, which is why
        // FindMoves runs again for every state, inherited ones included.
        const std::vector<AnimatorAsset::Move> inherited = std::exchange(made.moves, {});
        EachOf(root, "moves", [&](Json::Node node) { ReadMove(node); });
        made.moves.insert(made.moves.end(), inherited.begin(), inherited.end());
        for (AnimatorAsset::State& state : made.states) FindMoves(state);
    }

private:
    using Condition = AnimatorAsset::Condition;

    template <class T>
    T As(Json::Node node) {
        T value{};
        Json::Reader::Read(TypeFor<T>::Get(), &value, node);
        return value;
    }
    template <class T>
    T Get(Json::Node node, const char* key, T otherwise) {
        if (!node[key]) return otherwise;
        const Step step(*this, key);
        return As<T>(node[key]);
    }

    // An unknown key is an error and is not passed over, so a misspelt "lopp" cannot quietly leave
    // the default in force.
    void Expect(Json::Node node, std::initializer_list<std::string_view> keys) const {
        if (!node.IsObject()) Fail("no object in braces");
        for (int i = 0; i < node.Count(); ++i) {
            const std::string_view key = node.KeyAt(i);
            if (std::ranges::find(keys, key) != keys.end()) continue;
            Nearest nearest(key);
            for (const std::string_view known : keys) nearest.Consider(known);
            Fail("there is no key '" + std::string(key) + "'" + nearest.Hint());
        }
    }

    /// The members of an object, or the entries of a list.
    template <class F>
    void Each(Json::Node node, const char* key, F read) {
        // A missing section passes this check and counts as empty; only a value of the wrong kind
        // fails.
        const Step step(*this, key);
        if (node[key] && !node[key].IsObject()) Fail("no object in braces");
        for (int i = 0; i < node[key].Count(); ++i) {
            const Step member(*this, node[key].KeyAt(i));
            read(std::string(node[key].KeyAt(i)), node[key].ValueAt(i));
        }
    }
    template <class F>
    void EachOf(Json::Node node, const char* key, F read) {
        const Step step(*this, key);
        if (node[key] && !node[key].IsArray()) Fail("no list");
        for (int i = 0; i < node[key].Count(); ++i) {
            const Step entry(*this, {}, i);
            read(node[key][i]);
        }
    }

    /// The entry of this name, emptied, or a new one.
    template <class T>
    static T& Renew(std::vector<T>& all, const std::string& name) {
        // A known entry keeps its index, since states point to clips and moves to states by
        // number. It is reset first, so a file replaces an inherited entry whole: a state that
        // leaves out "loop" does not get it from the base. The reference holds only until the
        // vector grows again.
        const auto known = std::ranges::find(all, name, &T::name);
        T& entry = known == all.end() ? all.emplace_back() : *known;
        entry = T();
        entry.name = name;
        return entry;
    }
    // Nothing is returned after Fail, so this relies on Fail never coming back.
    template <class T>
    int Find(const std::vector<T>& all, std::string_view name, const char* what) const {
        const auto known = std::ranges::find(all, name, &T::name);
        if (known != all.end()) return int(known - all.begin());
        Nearest nearest(name);
        for (const T& each : all) nearest.Consider(each.name);
        Fail(std::string("there is no ") + what + " '" + std::string(name) + "'" + nearest.Hint());
    }

    void ReadParameter(const std::string& name, Json::Node node) {
        Parameter& parameter = Renew(made.parameters, name);
        parameter.id = AnimId(name);
        // The way the value is written decides the kind: true makes a Bool, 0 an Int, 1.0 a Float,
        // and "trigger" keeps the default Trigger. The point matters, since FindNumber refuses an
        // Int as speed or offset.
        const Kind kind = node.GetKind();
        if (kind == Kind::Text && node.Text() != "trigger") Fail("only \"trigger\" stands in quotes");
        if (kind == Kind::Bool) parameter.kind = Parameter::Kind::Bool;
        if (kind == Kind::Integer) parameter.kind = Parameter::Kind::Int;
        if (kind == Kind::Number) parameter.kind = Parameter::Kind::Float;
        parameter.initial = kind == Kind::Bool ? float(node.Bool()) : float(node.Number());
    }

    void ReadClip(const std::string& name, Json::Node node) {
        Expect(node, {"length", "events", "poses"});
        AnimationClip& clip = Renew(made.clips, name);
        clip.length = Get(node, "length", 1.0f);
        // ClipPlayer divides by the length and takes it off once for each pass of a loop, so it
        // must be clearly above 0. Written with a negation, the test refuses a NaN as well.
        if (!(clip.length >= 0.01f)) Fail("length: too short");
        EachOf(node, "events", [&](Json::Node event) { ReadEvent(clip, event); });
        // ClipPlayer walks the events with a single index and stops at the first one still to
        // come, so they must be in order of time. The stable sort keeps events of the same moment
        // in the order of the file.
        std::ranges::stable_sort(clip.events, {}, &AnimationClip::Event::time);
        Each(node, "poses", [&](std::string joint, Json::Node keys) { ReadTrack(clip, joint, keys); });
    }

    void ReadEvent(AnimationClip& clip, Json::Node node) {
        Expect(node, {"at", "send", "args"});
        AnimationClip::Event event{Get(node, "at", 0.0f), Get(node, "send", std::string()), {}};
        if (event.message.empty()) Fail("\"send\" is missing");
        // The time is in seconds, not a share. Exactly the length is allowed: Advance sends such
        // an event before a loop begins anew.
        if (event.time < 0 || event.time > clip.length) Fail("at: outside the clip");
        EachOf(node, "args", [&](Json::Node value) {
            // The receiver gets the type that was written: 1 arrives as an int, 1.0 as a float.
            switch (value.GetKind()) {
                case Kind::Integer: event.arguments.emplace_back(As<int>(value)); return;
                case Kind::Number: event.arguments.emplace_back(As<float>(value)); return;
                case Kind::Bool: event.arguments.emplace_back(value.Bool()); return;
                default: event.arguments.emplace_back(As<std::string>(value));
            }
        });
        clip.events.push_back(std::move(event));
    }

    void ReadTrack(AnimationClip& clip, const std::string& joint, Json::Node node) {
        std::vector<AnimationClip::Key> keys;
        for (int i = 0; i < node.Count(); ++i) {
            const Step entry(*this, {}, i);
            if (node[i].Count() < 2 || node[i].Count() > 3) Fail("not [time, [x, y, z]]");
            AnimationClip::Key key;
            key.time = As<float>(node[i][0]);
            // "strike" and "fall" have one number.
            key.angles = node[i][1].IsArray() ? As<Vec3>(node[i][1]) : Vec3(As<float>(node[i][1]), 0, 0);
            if (node[i][2]) key.offset = As<Vec3>(node[i][2]);
            if (key.time < 0 || key.time > clip.length) Fail("outside the clip");
            // Times must rise strictly, because SlopeAt and Track::At divide by the time between
            // neighbours.
            if (!keys.empty() && key.time <= keys.back().time) Fail("not after the key before");
            keys.push_back(key);
        }
        // Track::At takes the first or last key without asking whether there is one, so an empty
        // track must not get through.
        if (keys.empty()) Fail("no list of keys");
        // Only inner keys have neighbours on both sides; the first and the last keep the slopes a
        // new Key has. With fewer than three keys nothing happens here.
        for (std::size_t i = 1; i + 1 < keys.size(); ++i) {
            const AnimationClip::Key &before = keys[i - 1], &after = keys[i + 1];
            const float in = keys[i].time - before.time, out = after.time - keys[i].time;
            keys[i].angleSlope = SlopeAt(before.angles, keys[i].angles, after.angles, in, out);
            keys[i].offsetSlope = SlopeAt(before.offset, keys[i].offset, after.offset, in, out);
        }
        clip.tracks.push_back({joint, std::move(keys)});
    }

    void ReadState(const std::string& name, Json::Node node) {
        Expect(node, {"clip", "loop", "last", "speed", "offset", "behaviours"});
        AnimatorAsset::State& state = Renew(made.states, name);
        if (node["clip"]) state.clip = Find(made.clips, node["clip"].Text(), "clip");
        state.loops = Get(node, "loop", false);
        state.isLast = Get(node, "last", false);
        // Text names a parameter, and the fixed speed then stays at 1; otherwise the number itself
        // is the speed and speedParameter stays -1.
        if (node["speed"].IsText())
            state.speedParameter = FindNumber(node["speed"].Text());
        else
            state.speed = Get(node, "speed", 1.0f);
        if (node["offset"]) state.offsetParameter = FindNumber(node["offset"].Text());
        EachOf(node, "behaviours", [&](Json::Node each) { ReadBehaviour(state, each); });
    }

    int FindNumber(std::string_view name) const {
        const int index = Find(made.parameters, name, "parameter");
        if (made.parameters[std::size_t(index)].kind != Parameter::Kind::Float)
            Fail("'" + std::string(name) + "' is no number with a point");
        return index;
    }

    void ReadBehaviour(AnimatorAsset::State& state, Json::Node node) {
        Expect(node, {"is", "set"});
        const std::string_view name = node["is"].Text();
        const BehaviourClass* const known = BehaviourClass::Find(name);
        if (!known) {
            Nearest nearest(name);
            for (const BehaviourClass& each : BehaviourClass::GetAll()) nearest.Consider(each.name);
            Fail("there is no behaviour '" + std::string(name) + "'" + nearest.Hint());
        }
        // The fields are read once, into this original; State keeps it together with its class,
        // from which Copy makes one for each animator.
        const Shared<StateBehaviour> original = known->make();
        const References none;
        FieldReader fields(file, none);
        const Json::Node set = node["set"];
        // The cast to void* gives the address of the whole object, whatever its class, and not
        // that of its StateBehaviour part, which may lie elsewhere in it. Errors of the field
        // reader are raised again through Fail, like the others here.
        try {
            for (int i = 0; i < set.Count(); ++i)
                fields.ReadMember(known->info(), dynamic_cast<void*>(original.Get()), set.KeyAt(i),
                                  set.ValueAt(i));
        } catch (const Json::Error& error) {
            Fail(error.what());
        }
        state.behaviours.push_back({known, original});
    }

    void ReadMove(Json::Node node) {
        Expect(node, {"from", "to", "when", "at", "blend"});
        AnimatorAsset::Move move;
        // One name or a list of them. Without the key the list stays empty, which FindMoves takes
        // as "from anywhere".
        if (node["from"].IsText()) move.from.push_back(Find(made.states, node["from"].Text(), "state"));
        if (!node["from"].IsText())
            EachOf(node, "from",
                   [&](Json::Node name) { move.from.push_back(Find(made.states, name.Text(), "state")); });
        move.to = Find(made.states, node["to"].Text(), "state");
        move.at = Get(node, "at", move.at);
        move.blend = Get(node, "blend", move.blend);
        EachOf(node, "when", [&](Json::Node text) { ReadCondition(move, text.Text()); });
        // A move with neither would hold at once, whenever its state is entered. A negative "at"
        // counts as none.
        if (move.conditions.empty() && move.at < 0) Fail("neither \"when\" nor \"at\"");
        made.moves.push_back(std::move(move));
    }

    /// "attack", "!walk" or "speed > 0.1".
    void ReadCondition(AnimatorAsset::Move& move, std::string_view text) {
        Condition condition;
        if (text.starts_with('!')) {
            condition.test = Condition::Test::IsNotSet;
            text.remove_prefix(1);
        }
        // "speed > 0.1" is cut at its blanks into "speed", ">" and "0.1". Without a blank the
        // whole text is the name, and the test stays IsSet or IsNotSet.
        const std::size_t blank = text.find(' ');
        condition.parameter = Find(made.parameters, text.substr(0, blank), "parameter");
        if (blank != text.npos) {
            const std::string_view rest = text.substr(blank + 1);
            const std::size_t second = rest.find(' ');
            const std::string_view sign = rest.substr(0, second),
                                   number = second == rest.npos ? "" : rest.substr(second + 1);
            // In the order of Condition::Test from Above on, because the position is added to
            // Above below: "<" is at 1 and gives Below. Change both together.
            const std::string_view signs[] = {">", "<", "=", "!="};
            const auto known = std::ranges::find(signs, sign);
            const char* const end = number.data() + number.size();
            // The number must reach to the end of the text, so "1x" fails, and so does a second
            // blank before it. An empty one needs its own test, since from_chars would stop at the
            // end there too.
            if (known == std::end(signs) || number.empty() ||
                std::from_chars(number.data(), end, condition.value).ptr != end)
                Fail("'" + std::string(text) + "' is not \"name > 1\", nor with <, = or !=");
            condition.test = Condition::Test(int(Condition::Test::Above) + int(known - signs));
        }
        move.conditions.push_back(condition);
    }

    void FindMoves(AnimatorAsset::State& state) const {
        // The index comes from the address, so the state must be an element of made.states and not
        // a copy.
        const int index = int(&state - made.states.data());
        // A state from the base still has the list made for the base's moves, whose indices no
        // longer fit.
        state.moves.clear();
        state.hasTimedMoves = false;
        state.tested = 0;
        if (state.isLast) return;
        for (const AnimatorAsset::Move& move : made.moves) {
            const bool isAsked = std::ranges::any_of(move.conditions, [&](const Condition& condition) {
                return made.parameters[std::size_t(condition.parameter)].kind == Parameter::Kind::Trigger;
            });
            // A move from anywhere may lead back into its own goal only when a trigger asks for
            // it, because a trigger is used up. With "walk" alone it would enter the state again
            // and again while walk is true. A move that names its origins is taken as written,
            // even from a state to itself.
            const bool leaves = move.from.empty() ? move.to != index || isAsked
                                                  : std::ranges::find(move.from, index) != move.from.end();
            if (!leaves) continue;
            state.moves.push_back(int(&move - made.moves.data()));
            state.hasTimedMoves |= move.at >= 0;
            // One bit for each parameter asked for: 0 and 3 give 1 + 8 = 9. A change to a
            // parameter whose bit is missing cannot make any of these moves hold.
            for (const Condition& condition : move.conditions)
                state.tested |= AnimatorAsset::GetBit(condition.parameter);
        }
    }

    const AssetFile& file;
    AnimatorAsset& made;
};

}  // namespace

// Unlike the reader's Find, an unknown id is no error here, so callers must check for -1 before
// they use it as an index.
int AnimatorAsset::FindParameter(AnimId id) const {
    const auto found = std::ranges::find(parameters, id, &Parameter::id);
    return found == parameters.end() ? -1 : int(found - parameters.begin());
}

int AnimatorAsset::FindClip(std::string_view name) const {
    const auto found = std::ranges::find(clips, name, &AnimationClip::name);
    return found == clips.end() ? -1 : int(found - clips.begin());
}

Shared<AnimatorAsset> AnimatorAsset::ReadAsset(const AssetFile& file) {
    const Json::Document document(file.bytes);
    const Shared<AnimatorAsset> made = New<AnimatorAsset>();
    AnimatorReader(file, *made).Read(document.Root());
    return made;
}

// Made during static initialisation, so it takes effect without being called from anywhere.
static const ContentCheck::Rule animators(CheckEach<AnimatorAsset>);

}  // namespace rovane
