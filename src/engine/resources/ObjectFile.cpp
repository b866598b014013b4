/*
 * Turns JSON into objects: a template, a list of root objects, or the fields of one existing
 * component. For the first two a Builder walks the file twice, making the tree with its ids and
 * components, and then working off the settings and changes it put aside on the way. While it
 * lives it is a link in OpenContent's chain of files being read, because using a template may
 * start another Builder inside this one; the chain shows templates that lead back to themselves. A
 * finished template leaves its shape in OpenContent, which later copies need for their size and
 * for finding their parts.
 */
#include "engine/resources/ObjectFile.h"

#include <algorithm>

#include "core/ContentCheck.h"
#include "core/Host.h"
#include "core/Nearest.h"
#include "engine/resources/FieldReader.h"
#include "engine/resources/OpenContent.h"
#include "engine/scene/Scenes.h"

namespace rovane {

namespace {

// Far beyond any real file: they end what a spoilt one would never end.
constexpr int deepestChild = 64, deepestUse = 32, mostObjects = 100'000;
constexpr std::size_t mostFaults = 50;

struct ObjectKeys {
    // The order counts: it must match the names below, Build walks from Name to Scale as one
    // range, and Change turns a position in names back into a key. Count is the size of both
    // arrays and also stands for an unknown name.
    enum { Id, Name, Active, Tag, Layer, Pos, Rot, Scale, Components, Children, Use, Change, Count };
    static constexpr std::string_view names[Count] = {"id",         "name",     "active", "tag",
                                                      "layer",      "pos",      "rot",    "scale",
                                                      "components", "children", "use",    "change"};
    Json::Node values[Count];
};
struct ComponentKeys {
    enum { Is, Set, Enabled, Count };
    static constexpr std::string_view names[Count] = {"is", "set", "enabled"};
    Json::Node values[Count];
};

std::string Quoted(std::string_view text) {
    return "'" + std::string(text) + "'";
}

/// Builds the objects of one file: first all objects and components, then, when every reference has
/// something to lead to, their fields. Goes on after a mistake, so that one look at a file finds all.
class Builder {
public:
    explicit Builder(const AssetFile& file, void* asset = nullptr)
        : file(file),
          document(file.bytes),
          fields(file, references),
          content(Single<OpenContent>()),
          reading{content.reading, asset} {
        // Comes last, so a document that cannot be parsed throws before the chain is touched. The
        // chain holds the address of a member, so a Builder must stay where it was made.
        content.reading = &reading;
    }
    ~Builder() {
        content.reading = reading.outer;
        // After a success Read has emptied the list and nothing happens here; after a fault this
        // removes the half-built objects.
        for (const Ref<Object>& root : roots) Destroy(root);
    }

    std::vector<Ref<Object>> Read() {
        int depth = 0;
        // Counts this file and all those that are waiting for it: 32 nested files pass and the
        // 33rd is refused.
        for (const ReadingFile* each = &reading; each; each = each->outer) ++depth;
        if (depth > deepestUse) throw Json::Error("templates lead to each other without end");

        const Json::Node root = document.Root(), objects = root["objects"];
        // Without "objects" the whole document is one object, the only form a template may have.
        if (!objects)
            Build(root, nullptr, -1, 0, 0);
        else if (reading.asset || !objects.IsArray())
            throw Json::Error(reading.asset ? "a template is one object" : "objects: no list");
        for (int i = 0; i < objects.Count(); ++i) Build(objects[i], nullptr, -1, i, 0);
        // Set before the fields are read, so that they may refer to this very template; see
        // FieldReader::ReadPath.
        reading.isBuilt = true;
        for (const OwnComponent& each : components)
            for (int i = 0; i < each.set.Count(); ++i)
                Try(each.made, "",
                    [&] { SetField(*each.component, each.set.KeyAt(i), each.set.ValueAt(i)); });
        // Changes go key by key, so one that fails does not keep the others from being tried.
        for (const Instance& each : instances)
            for (int i = 0; i < each.change.Count(); ++i)
                Try(each.made, each.change.KeyAt(i),
                    [&] { Change(each, each.change.KeyAt(i), each.change.ValueAt(i)); });
        // Comes after all settings and changes, since either may fill a needed field, and before
        // the throw, so that its faults join the same message.
        if (content.check) FindMissingFields();
        if (!faults.empty()) throw Json::Error(faults);
        if (reading.asset) {
            // There is a root here: a Build that gave up before adding one has left a fault, and
            // that was thrown above.
            const Shared<TemplateShape> shape = New<TemplateShape>(references.MakeShape(roots.front()));
            shape->size = size;
            content.shapes[roots.front()] = shape;
        }
        // Leaves the list empty, so the destructor does not destroy what the caller now holds.
        return std::exchange(roots, {});
    }

private:
    /// An object of the file, for messages.
    struct Made {
        std::string_view id;
        // The parent is an index into `made`, or -1 for a root; the place is the position in the
        // list of children or of objects.
        int parent, place;
    };
    // What waits until all objects stand.
    struct OwnComponent {
        int made;
        Component* component;
        Json::Node set;
    };
    struct Instance {
        int made;
        Ref<Object> root;
        Shared<TemplateShape> shape;
        Json::Node change;
    };

    // Climbs until it meets an id or a root: the second child of "gate", itself without an id, is
    // 'gate'.children[1], and without any id it may be objects[0].children[1].
    std::string Label(int index) const {
        const Made& each = made[std::size_t(index)];
        if (!each.id.empty()) return Quoted(each.id);
        if (each.parent >= 0) return Label(each.parent) + ".children[" + std::to_string(each.place) + "]";
        return reading.asset ? "the root" : "objects[" + std::to_string(each.place) + "]";
    }

    void Fault(int index, const std::string& what) {
        // Faults after the fiftieth are counted but not written, which keeps the message readable.
        if (++faultCount > mostFaults) return;
        faults += (faults.empty() ? "" : "\n") + Label(index) + ": " + what;
    }

    template <class F>
    void Try(int index, std::string_view key, F action) {
        // Only Json::Error becomes a fault of the file; any other exception ends the reading.
        try {
            action();
        } catch (const Json::Error& error) {
            Fault(index, (key.empty() ? "" : std::string(key) + ": ") + error.what());
        }
    }

    template <class Keys>
    Keys ReadKeys(int index, Json::Node node) {
        Keys keys;
        if (!node.IsObject()) Fault(index, "no object in braces");
        for (int i = 0; i < node.Count() && node.IsObject(); ++i) {
            const std::string_view key = node.KeyAt(i);
            const auto found = std::find(std::begin(Keys::names), std::end(Keys::names), key);
            if (found == std::end(Keys::names)) {
                Nearest nearest(key);
                for (std::string_view known : Keys::names) nearest.Consider(known);
                Fault(index, "there is no key " + Quoted(key) + nearest.Hint());
                continue;
            }
            Json::Node& value = keys.values[found - std::begin(Keys::names)];
            // The later value wins, but the fault makes the whole file fail anyway.
            if (value) Fault(index, Quoted(key) + " stands twice");
            value = node.ValueAt(i);
        }
        return keys;
    }

    void Build(Json::Node node, const Ref<Object>& parent, int outer, int place, int depth) {
        const int index = int(made.size());
        // Entered before anything is checked, so that faults in the object's own keys already have
        // a label to stand under.
        made.push_back({node["id"].Text(), outer, place});
        const auto keys = ReadKeys<ObjectKeys>(index, node);
        // Roots are at depth 0, so 64 levels below them are allowed. The children of a refused
        // object are not visited, which is what ends the recursion.
        if (depth > deepestChild || ++size > mostObjects) return Fault(index, "too many objects");

        Shared<TemplateShape> shape;
        Ref<Object> object;
        if (keys.values[ObjectKeys::Use])
            Try(index, "use", [&] { object = Copy(keys.values[ObjectKeys::Use].Text(), parent, shape); });
        // The last entry is still this object, because a template loaded by Copy is read by
        // another Builder with its own list.
        const std::string id(made.back().id);
        // When copying has failed, an empty object takes its place, so that ids and children are
        // still there and further faults can be found.
        if (!object) object = parent ? NewObject(id, parent) : NewTemplate(id);
        // A copy gets the id as its name, too. A "name" key is read further down and overrides it.
        if (!id.empty()) object->name = id;
        if (!parent) AddRoot(object);
        if (!id.empty()) AddId(index, object, shape);

        for (int key = ObjectKeys::Name; key <= ObjectKeys::Scale; ++key)
            if (keys.values[key])
                Try(index, ObjectKeys::names[key], [&] { SetOwn(*object, key, keys.values[key]); });
        BuildComponents(index, object, keys.values[ObjectKeys::Components]);
        if (const Json::Node change = keys.values[ObjectKeys::Change]) {
            if (!change.IsObject())
                Fault(index, "change: no object in braces");
            else if (shape)
                instances.push_back({index, object, shape, change});
            else if (!keys.values[ObjectKeys::Use])
                Fault(index, "'change' without 'use'");
        }
        const Json::Node children = keys.values[ObjectKeys::Children];
        if (children && !children.IsArray()) Fault(index, "children: no list");
        // Children get this object's index as their parent, which Label climbs along.
        for (int i = 0; i < children.Count(); ++i) Build(children[i], object, index, i, depth + 1);
    }

    void AddRoot(const Ref<Object>& object) {
        roots.push_back(object);
        // From now on others can refer to the template, though they cannot be made from it yet.
        if (reading.asset) *static_cast<Ref<Object>*>(reading.asset) = object;
    }

    void AddId(int index, const Ref<Object>& object, const Shared<TemplateShape>& shape) {
        const std::string_view id = made[std::size_t(index)].id;
        // These signs separate the parts in "@id/Class.member" and in the keys of "change", so an
        // id that held one could not be told from them.
        if (id.find_first_of("./@") != id.npos) Fault(index, "an id has no . / or @");
        if (!references.Add(id, {object, shape})) Fault(index, "another object has this id");
    }

    Ref<Object> Copy(std::string_view path, const Ref<Object>& parent, Shared<TemplateShape>& shape) {
        const AssetKind& kind = AssetKindOf<Object>();
        const void* found = content.Find(kind, path, file.pack);
        if (!found) throw Json::Error(content.Missing(kind, path));
        // Stricter than a mere reference, which may lead to a template that is built but
        // unfinished: a copy needs the fields filled and the shape stored, and both are done only
        // at the end of Read.
        if (content.FindReading(found))
            throw Json::Error(Quoted(path) + " is made from this template itself");
        const Ref<Object> original = *static_cast<const Ref<Object>*>(found);
        if (!original) throw Json::Error(Quoted(path) + " has faults of its own");
        shape = content.shapes.at(original);
        // Counted before copying, so the limit stops the work instead of noticing it afterwards.
        // With a template of 60,000 objects used by two children, the first use brings the size to
        // 60,002; the second would bring it to 120,003 and is refused.
        size += shape->size;
        if (size > mostObjects) throw Json::Error("too many objects");
        return CopyTemplate(original, parent);
    }

    void BuildComponents(int index, const Ref<Object>& object, Json::Node list) {
        if (list && !list.IsArray()) Fault(index, "components: no list");
        for (int i = 0; i < list.Count(); ++i) {
            const auto keys = ReadKeys<ComponentKeys>(index, list[i]);
            const std::string_view name = keys.values[ComponentKeys::Is].Text();
            const ComponentClass* known = ComponentClass::Find(name);
            if (!known) {
                Nearest nearest(name);
                for (const ComponentClass* each : ComponentClass::GetAll()) nearest.Consider(each->Name());
                Fault(index, "there is no component " + Quoted(name) + nearest.Hint());
                continue;
            }
            const Ref<Component> component = object->Add(*known);
            // Components count as enabled unless the file says otherwise.
            if (!keys.values[ComponentKeys::Enabled].Bool(true)) component->SetEnabled(false);
            const Json::Node set = keys.values[ComponentKeys::Set];
            if (set && !set.IsObject())
                Fault(index, std::string(name) + ".set: no object in braces");
            else
                components.push_back({index, component.Get(), set});
        }
    }

    template <class T>
    T As(Json::Node node) {
        // Goes through the same reader as the fields of components, so an object's own values
        // follow the same rules.
        T value{};
        fields.Read(TypeFor<T>::Get(), &value, node);
        return value;
    }

    void SetOwn(Object& object, int key, Json::Node node) {
        switch (key) {
            case ObjectKeys::Name: object.name = As<std::string>(node); return;
            case ObjectKeys::Active: return object.SetActive(As<bool>(node));
            case ObjectKeys::Tag: object.tag = As<std::string>(node); return;
            case ObjectKeys::Layer: return object.SetLayer(FindLayer(node.Text()));
            case ObjectKeys::Pos: return object.SetLocalPosition(As<Vec3>(node));
            case ObjectKeys::Rot: return object.SetLocalRotation(As<Quat>(node));
            case ObjectKeys::Scale:
                // A single number is accepted as well as a list of three.
                return object.SetLocalScale(node.IsArray() ? As<Vec3>(node) : Vec3(As<float>(node)));
        }
        // Reached from Change for an unknown name, which arrives as Count, and for keys such as
        // "id" or "children" that a copy cannot change.
        throw Json::Error("cannot be changed");
    }

    void FindMissingFields() {
        // Looks only at components listed in this file; those inside a copied template are not in
        // this list.
        for (const OwnComponent& own : components)
            for (const FieldInfo& field : own.component->GetClass().Info().Fields())
                if (field.isNeeded && ContentCheck::Lacks(field, own.component->Whole()))
                    Fault(own.made,
                          std::string(own.component->GetClass().Name()) + "." + field.name + " is missing");
    }

    /// "Tint.color", "ring/Pulse.speed", or "ring/active" for what every object has.
    void Change(const Instance& instance, std::string_view key, Json::Node value) {
        // The last slash divides, so in "ring/Pulse.speed" the object is "ring", the component
        // "Pulse" and the field "speed". Without a slash npos + 1 wraps to 0 and the whole key is
        // the member.
        const std::size_t slash = key.rfind('/');
        const Ref<Object> object =
            slash == key.npos ? instance.root : instance.shape->Find(instance.root, key.substr(0, slash));
        const std::string_view member = key.substr(slash + 1);
        const std::size_t dot = member.find('.');
        if (dot == member.npos) {
            const auto own = std::find(std::begin(ObjectKeys::names), std::end(ObjectKeys::names), member);
            return SetOwn(*object, int(own - std::begin(ObjectKeys::names)), value);
        }
        const Ref<Referable> part = FindPart(object, member.substr(0, dot));
        Component* component = dynamic_cast<Component*>(part.Get());
        // The part found is the object itself, whose values are written without a class:
        // "ring/active".
        if (!component)
            throw Json::Error("an object's own values are changed as \"" +
                              std::string(member.substr(dot + 1)) + "\"");
        SetField(*component, member.substr(dot + 1), value);
    }

    void SetField(Component& component, std::string_view name, Json::Node value) {
        fields.ReadMember(component.GetClass().Info(), component.Whole(), name, value);
    }

    // Members are set up in this order, and `reading` takes its outer link from `content`, so that
    // must stay before it.
    const AssetFile& file;
    const Json::Document document;
    References references;
    FieldReader fields;
    OpenContent& content;
    ReadingFile reading;
    std::vector<Ref<Object>> roots;
    std::vector<Made> made;
    std::vector<OwnComponent> components;
    std::vector<Instance> instances;
    std::string faults;
    std::size_t faultCount = 0;
    // Includes the objects that came with copied templates, so it can be far larger than `made`.
    int size = 0;
};

}  // namespace

std::vector<Ref<Object>> ReadObjects(const AssetFile& file) {
    // Without an asset to fill, the file may hold a list of objects. The caller gets the roots and
    // has to destroy them.
    return Builder(file).Read();
}

void SetFields(Component& component, std::string_view json) {
    // The class name stands in for the path of a file that does not exist.
    const AssetFile file{std::string(component.GetClass().Name()), json};
    const Json::Document document(json);
    // No ids are known here, so an "@id" in this JSON has nothing to lead to. Unlike in a Builder,
    // the first mistake throws, and fields set before it keep their new values.
    const References none;
    FieldReader fields(file, none);
    for (int i = 0; i < document.Root().Count(); ++i)
        fields.ReadMember(component.GetClass().Info(), component.Whole(), document.Root().KeyAt(i),
                          document.Root().ValueAt(i));
}

template <>
const AssetKind& AssetKindOf<Object>() {
    static constexpr const char* folders[] = {"templates"};
    // The roots that Read returns can be dropped, because AddRoot has already stored the one root
    // in the asset. If Read throws, the asset may still hold a root that the Builder then
    // destroys.
    static const AssetKind kind{folders, &TypeFor<Ref<Object>>::Get,
                                [](const AssetFile& file, void* asset) { Builder(file, asset).Read(); }};
    return kind;
}

}  // namespace rovane
