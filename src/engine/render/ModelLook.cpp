/*
 * Reads a model from JSON and answers questions about its joints, colours and size. ReadAsset
 * first copies the model named by "like", if there is one, then ModelReader puts the file's own
 * entries on top, and the corners of all parts give the bounds. Colours are read before clothes
 * and parts, and joints before parts, since the later ones look up the earlier by name and keep
 * their index. Joints lie in the list after their parents, which lets GetCorners place them in one
 * pass.
 */
#include "engine/render/ModelLook.h"

#include <algorithm>
#include <glm/common.hpp>
#include <initializer_list>

#include "core/Json.h"
#include "core/Maths.h"

namespace rovane {

namespace {

/// Reads one file. Every word in it must be known: a typing error would otherwise only show as a missing leg.
class ModelReader {
public:
    explicit ModelReader(ModelLook& look) : look(look) {}

    void Read(Json::Node root) {
        // "about" is accepted but not read, and ReadAsset has dealt with "like" by now.
        Expect(root,
               {"about", "like", "ink", "figure", "icon", "colors", "clothes", "seats", "joints", "parts"});
        // What the file leaves out keeps the value already in `look`, which may come from the
        // "like" model.
        look.ink = float(root["ink"].Number(look.ink));
        look.isFigure = root["figure"].Bool(look.isFigure);
        look.icon = ReadPoint(root["icon"], look.icon);
        const Json::Node colors = root["colors"], joints = root["joints"], parts = root["parts"];
        for (int i = 0; i < colors.Count(); ++i) {
            const std::string name(colors.KeyAt(i));
            place = "colors." + name;
            const std::optional<Color> color = ParseHexColor(colors.ValueAt(i).Text());
            if (!color) Fail("no colour");
            // A known name gets its new colour in the old slot, so the parts taken over from
            // "like" still point to the right one.
            int index = look.FindColor(name);
            if (index < 0) {
                index = int(look.colors.size());
                look.colorNames.push_back(name);
                look.colors.emplace_back();
            }
            look.colors[std::size_t(index)] = *color;
        }
        // Clothes aren't taken over from "like": they are full copies of that model's colours and
        // wouldn't show the ones changed here.
        look.clothes.clear();
        for (int i = 0; i < root["clothes"].Count(); ++i) ReadClothes(root["clothes"][i]);
        if (root["seats"]) look.seats.clear();
        for (int i = 0; i < root["seats"].Count(); ++i) look.seats.push_back(ReadPoint(root["seats"][i]));

        for (int i = 0; i < joints.Count(); ++i) ReadJoint(joints, std::string(joints.KeyAt(i)), 0);
        // The first pass reads what the file spells out; this one adds the right-hand twins that
        // are still lacking.
        for (int i = 0; i < joints.Count(); ++i) AddTwin(std::string(joints.KeyAt(i)));
        if (!parts.Count() && look.parts.empty()) Fail("no parts");
        for (int i = 0; i < parts.Count(); ++i) {
            place = "parts[" + std::to_string(i) + "]";
            ReadPart(parts[i]);
        }
    }

private:
    void ReadClothes(Json::Node node) {
        // Starts as a copy of all colours, so a set names only what differs and its indices match
        // those of `look.colors`.
        std::vector<Color>& own = look.clothes.emplace_back(look.colors);
        for (int i = 0; i < node.Count(); ++i) {
            place = "clothes." + std::string(node.KeyAt(i));
            const int index = look.FindColor(node.KeyAt(i));
            const std::optional<Color> color = ParseHexColor(node.ValueAt(i).Text());
            if (index < 0 || !color) Fail("no colour");
            own[std::size_t(index)] = *color;
        }
    }

    // `place` must name the entry being read, or the message points to the wrong one.
    [[noreturn]] void Fail(const std::string& reason) const { throw Json::Error(place + ": " + reason); }

    void Expect(Json::Node node, std::initializer_list<std::string_view> keys) const {
        if (!node.IsObject()) Fail("no object");
        for (int i = 0; i < node.Count(); ++i)
            if (std::find(keys.begin(), keys.end(), node.KeyAt(i)) == keys.end())
                Fail("unknown '" + std::string(node.KeyAt(i)) + "'");
    }

    // Strict about the kind, so a text or a missing number fails here and doesn't pass as 0.
    float ReadNumber(Json::Node node) const {
        const Json::Node::Kind kind = node.GetKind();
        if (kind != Json::Node::Kind::Integer && kind != Json::Node::Kind::Number) Fail("no number");
        return float(node.Number());
    }
    Vec3 ReadPoint(Json::Node node, Vec3 otherwise = Vec3(0)) const {
        if (!node) return otherwise;
        if (node.Count() != 3) Fail("no three numbers");
        return {ReadNumber(node[0]), ReadNumber(node[1]), ReadNumber(node[2])};
    }
    Vec2 ReadPair(Json::Node node, Vec2 otherwise) const {
        if (!node) return otherwise;
        if (node.Count() != 2) Fail("no two numbers");
        return {ReadNumber(node[0]), ReadNumber(node[1])};
    }

    // Unlike ModelLook::FindJoint it never falls back to "_R", since the reader must know whether
    // just this joint exists.
    int FindExactly(std::string_view name) const {
        for (std::size_t i = 0; i < look.joints.size(); ++i)
            if (look.joints[i].name == name) return int(i);
        return -1;
    }

    /// Parents come first, whatever their order in the file.
    int ReadJoint(Json::Node joints, const std::string& name, int depth) {
        // A child further up in the file may have read this joint already as its parent; it must
        // not be added twice.
        if (const int known = FindExactly(name); known >= 0) return known;
        const Json::Node node = joints[name];
        // A joint may hang on "arm_R" when the file only has "arm_L": the left one is read first
        // and then mirrored.
        if (std::string left = name; !node && name.ends_with("_R")) {
            left.back() = 'L';
            ReadJoint(joints, left, depth + 1);
            AddTwin(left);
            return FindExactly(name);
        }
        place = "joints." + name;
        // The depth ends circles such as a on b and b on a. A joint is only added after its
        // parent, so the test for known ones can't notice them.
        if (!node || depth > 20) Fail("unknown joint");
        Expect(node, {"at", "on", "rest", "swing", "phase", "bob", "spin", "strike", "steer", "aim"});
        ModelJoint joint;
        joint.name = name;
        if (node["on"]) joint.parent = ReadJoint(joints, std::string(node["on"].Text()), depth + 1);
        // Set again, as reading the parent has changed it.
        place = "joints." + name;
        joint.at = ReadPoint(node["at"]);
        joint.rest = ReadPoint(node["rest"]);
        joint.swing = float(node["swing"].Number());
        joint.phase = float(node["phase"].Number());
        joint.bob = float(node["bob"].Number());
        joint.spin = float(node["spin"].Number());
        joint.strike = float(node["strike"].Number());
        joint.steers = node["steer"].Bool();
        joint.aims = node["aim"].Bool();
        look.joints.push_back(joint);
        return int(look.joints.size()) - 1;
    }

    static std::string TwinOf(std::string name) {
        if (name.ends_with("_L")) name.back() = 'R';
        return name;
    }

    // Mirrors at the plane x = 0: the place flips its x, the rotation keeps x and flips y and z. A
    // joint at (0.2, 1, 0) with a rest of (10, 20, 0) gets a twin at (-0.2, 1, 0) with (10, -20,
    // 0). Names without "_L" are their own twins and return at once.
    void AddTwin(const std::string& name) {
        const std::string twin = TwinOf(name);
        if (FindExactly(twin) >= 0) return;
        ModelJoint joint = look.joints[std::size_t(FindExactly(name))];
        joint.name = twin;
        joint.at.x = -joint.at.x;
        joint.rest = {joint.rest.x, -joint.rest.y, -joint.rest.z};
        joint.phase += 0.5f;  // half a stride later
        if (joint.parent >= 0) {
            // A copy, not a reference: AddTwin may grow the list and move its joints in memory.
            const std::string parent = look.joints[std::size_t(joint.parent)].name;
            // The parent's twin must exist before this one is added, so that parents stay first. A
            // parent in the middle, without "_L", serves both sides.
            if (parent.ends_with("_L")) AddTwin(parent);
            joint.parent = FindExactly(TwinOf(parent));
        }
        look.joints.push_back(joint);
    }

    void ReadPart(Json::Node node) {
        Expect(node,
               {"on", "box", "cyl", "ball", "at", "rot", "color", "top", "lean", "glow", "mirror", "repeat"});
        ModelPart part;
        if (node["box"]) {
            part.size = ReadPoint(node["box"]);
        } else if (node["cyl"]) {
            part.shape = ModelPart::Shape::Cylinder;
            part.size = ReadPoint(node["cyl"]);
        } else if (node["ball"]) {
            part.shape = ModelPart::Shape::Ball;
            part.size = ReadPoint(node["ball"]);
        } else {
            Fail("neither box nor cyl nor ball");
        }
        std::string joint(node["on"].Text());
        // Needs the full name, but right-hand ones are fine here: the twins have been added before
        // any part is read.
        if (!joint.empty() && (part.joint = FindExactly(joint)) < 0) Fail("unknown joint '" + joint + "'");
        part.color = look.FindColor(node["color"].Text());
        if (part.color < 0) Fail("unknown colour '" + std::string(node["color"].Text()) + "'");
        // Shares of the width and depth that remain at the top: 1 gives straight sides, 0.5
        // narrows them to half.
        part.top = ReadPair(node["top"], Vec2(1));
        part.lean = ReadPair(node["lean"], Vec2(0));
        part.glow = float(node["glow"].Number());
        const Vec3 at = ReadPoint(node["at"]), turn = ReadPoint(node["rot"]);
        // Copies along one way, or along two: a field has rows.
        const Json::Node repeat = node["repeat"];
        const Json::Node rows = repeat.IsArray() ? repeat[1] : Json::Node();
        // A single object is one row; in an array the second entry repeats that row. Three copies
        // in two rows make 6 parts, or 12 with "mirror".
        const Json::Node row = repeat.IsArray() ? repeat[0] : repeat;
        for (int k = 0; k < ReadCount(rows); ++k) {
            for (int i = 0; i < ReadCount(row); ++i) {
                part.at = at + ReadPoint(row["step"]) * float(i) + ReadPoint(rows["step"]) * float(k);
                Turn(part, turn);
                look.parts.push_back(part);
                if (!node["mirror"].Bool()) continue;
                ModelPart twin = part;
                // A part on "hand_L" gets its twin on "hand_R"; on a joint without a side both
                // hang on the same one.
                if (part.joint >= 0) twin.joint = FindExactly(TwinOf(joint));
                twin.at.x = -part.at.x;
                Turn(twin, {turn.x, -turn.y, -turn.z});
                // `top` needs no change, as it narrows both sides alike.
                twin.lean.x = -part.lean.x;
                look.parts.push_back(twin);
            }
        }
    }

    int ReadCount(Json::Node repeat) const {
        // Nothing to repeat still means one part. With at most 100 each way, one entry makes no
        // more than 20,000 parts, twins included.
        if (!repeat) return 1;
        Expect(repeat, {"n", "step"});
        const std::int64_t count = repeat["n"].Integer();
        if (count < 1 || count > 100) Fail("repeat: n from 1 to 100");
        return int(count);
    }

    static void Turn(ModelPart& part, Vec3 angles) {
        const Quat turn = Euler(angles);
        // The axes are the turned unit vectors, so a point is placed by adding them up, each times
        // its coordinate, as GetCorners does.
        for (int i = 0; i < 3; ++i) part.axes[i] = turn * Vec3(i == 0, i == 1, i == 2);
    }

    ModelLook& look;
    std::string place;
};

}  // namespace

int ModelLook::FindJoint(std::string_view wanted) const {
    for (std::size_t i = 0; i < joints.size(); ++i)
        if (joints[i].name == wanted) return int(i);
    // "hand" also finds "hand_R", which is how a JointFollower's default gets to the right hand.
    // The search ends after this second try, since the name then ends with "_R".
    return wanted.empty() || wanted.ends_with("_R") ? -1 : FindJoint(std::string(wanted) + "_R");
}

int ModelLook::FindColor(std::string_view wanted) const {
    const auto found = std::find(colorNames.begin(), colorNames.end(), wanted);
    return found == colorNames.end() ? -1 : int(found - colorNames.begin());
}

std::vector<Vec3> ModelLook::GetCorners() const {
    std::vector<Quat> turns;
    std::vector<Vec3> places;
    for (const ModelJoint& joint : joints) {
        const Quat turn = Euler(joint.rest);
        // Without a parent, -1 wraps to a huge number here, so `joint.parent` is tested before
        // each use.
        const std::size_t parent = std::size_t(joint.parent);
        // The parent's turn is applied after the joint's own, and its entry is already there
        // because parents come first.
        turns.push_back(joint.parent < 0 ? turn : turns[parent] * turn);
        places.push_back(joint.parent < 0 ? joint.at : places[parent] + turns[parent] * joint.at);
    }
    std::vector<Vec3> corners;
    for (const ModelPart& part : parts) {
        // The three bits choose the sides: 1 for x, 2 for the top, 4 for z. Corner 5 is right,
        // bottom, front at +z. Balls and cylinders count with the box around them.
        for (int corner = 0; corner < 8; ++corner) {
            const bool isTop = corner & 2;
            Vec3 point =
                part.size * Vec3(corner & 1 ? 0.5f : -0.5f, isTop ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f);
            // Only the top is narrowed and then shifted; the base stays as it is.
            if (isTop)
                point = {point.x * part.top.x + part.lean.x, point.y, point.z * part.top.y + part.lean.y};
            point = part.at + part.axes[0] * point.x + part.axes[1] * point.y + part.axes[2] * point.z;
            if (part.joint >= 0)
                point = places[std::size_t(part.joint)] + turns[std::size_t(part.joint)] * point;
            corners.push_back(point);
        }
    }
    return corners;
}

Shared<ModelLook> ModelLook::ReadAsset(const AssetFile& file) {
    const Shared<ModelLook> look = New<ModelLook>();
    look->name = file.path;
    const Json::Document document(file.bytes);
    const Json::Node root = document.Root();
    if (const std::string base(root["like"].Text()); !base.empty()) {
        const Asset<ModelLook> other = file.Load<ModelLook>(base);
        if (!other) throw Json::Error("like: no model '" + base + "'");
        *look = *other;
        // The copy has brought the other model's name along.
        look->name = file.path;
    }
    ModelReader(*look).Read(root);
    // There is a first corner, as Read fails when a model ends up without parts. The bounds are
    // those of the rest pose.
    look->low = look->high = look->GetCorners().front();
    for (const Vec3& corner : look->GetCorners()) {
        look->low = glm::min(look->low, corner);
        look->high = glm::max(look->high, corner);
    }
    return look;
}

}  // namespace rovane
