/*
 * Turns JSON content into trees of objects in two steps: make builds objects and components and
 * notes each component's fields in fillings, and fill reads those fields once everything they may
 * refer to exists. The notes point into the content, so it has to outlive fill. A template is
 * built the same way once, kept as a prototype and copied for each use. Its path is in reads while
 * a worker reads it, in files once its content is in memory, and in templates from the start of
 * building.
 */
#include "engine/scene/building.h"

#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/scene/authored_event.h"
#include "engine/scene/layers.h"
#include "engine/scene/named.h"
#include "engine/scene/running.h"

#include <stdexcept>

namespace engine {

// ------------------------------------------------------------------------------------------------------------- files

std::string contentFile(const std::string& path)
{
    return the<Folders>().shipped + '/' + path + ".json";
}

namespace {

// Follows only lists and children, so a "template" inside a component's fields isn't taken for
// one.
void findTemplates(const Value& content, std::set<std::string>& found)
{
    if (const auto* list = content.as<Value::List>())
        for (const Value& each : *list)
            findTemplates(each, found);
    else if (const Value* children = content.find("children"))
        findTemplates(*children, found);
    if (const Value* path = content.find("template"))
        if (const auto* text = path->as<std::string>())
            found.insert(*text);
}

} // namespace

// Reads a file and the templates it needs, directly or through others, except those in known. The
// file asked for is read even if it is known.
ContentFiles readContent(const std::string& folder, const std::string& path, std::set<std::string> known)
{
    ContentFiles files;
    std::set<std::string> wanted{path};
    known.erase(path);
    while (!wanted.empty()) {
        const std::string next = wanted.extract(wanted.begin()).value();
        // known also holds what has been visited, so circles end: if a needs b and b needs a, each
        // is read once.
        if (!known.insert(next).second)
            continue;
        try {
            const Value& content = files[next] = readJson(folder + '/' + next + ".json");
            findTemplates(content, wanted);
        } catch (...) {
            // Only the file that was asked for has to be readable.
            if (next == path)
                throw;
            files.erase(next); // whoever needs it will fail, and can say where
        }
    }
    return files;
}

// --------------------------------------------------------------------------------------------------------- templates

std::shared_ptr<const ObjectTemplate> ObjectTemplates::get(const std::string& path)
{
    // An empty pointer marks a template that is still being built. Meeting it means that building
    // led back here: if a has a child with template a, the inner call finds the mark and throws
    // instead of going on forever.
    if (const auto found = templates.find(path); found != templates.end()) {
        if (!found->second)
            throw std::invalid_argument(path + " contains itself");
        return found->second;
    }
    // Content read ahead is taken out of files, as it is needed only once; otherwise the file is
    // read now, while the caller waits.
    auto read = files.extract(path);
    const Value content = read ? std::move(read.mapped()) : readJson(contentFile(path));
    templates[path] = nullptr;
    try {
        Builder builder(contentFile(path), nullptr);
        auto prototype = builder.make(content, nullptr);
        // "props/Lamp" gives "Lamp". Without a slash, rfind gives npos, and npos + 1 is 0, so the
        // whole path is the name.
        if (prototype->name.empty())
            prototype->name = path.substr(path.rfind('/') + 1);
        builder.fill();
        return templates[path] = std::make_shared<ObjectTemplate>(std::move(prototype));
    } catch (...) {
        // Without this the mark would stay, and the next try would report a circle instead of the
        // real error.
        templates.erase(path);
        throw;
    }
}

Task<> ObjectTemplates::prepare(const std::string& path)
{
    // There is nothing to read for a template that is built or being built, or whose content is
    // waiting in files.
    if (templates.contains(path) || files.contains(path))
        return doneTask();
    // Whoever asks while a file is being read shares that task, so it isn't read twice at once.
    const auto found = reads.find(path);
    return found != reads.end() ? found->second : reads.emplace(path, read(path)).first->second;
}

Task<> ObjectTemplates::read(std::string path)
{
    // The worker gets copies of the folder, the path and the known names, so it touches none of
    // the lists here.
    const Task<ContentFiles> reading = onWorker(
        *this, [folder = the<Folders>().shipped, path, known = known()] { return readContent(folder, path, known); });
    try {
        add(co_await reading);
    } catch (...) {
        // A failed read is forgotten as well, so that a later prepare tries again.
        reads.erase(path);
        throw;
    }
    reads.erase(path);
}

void ObjectTemplates::add(ContentFiles more)
{
    // Where two reads brought the same file, merge keeps the content that is already here.
    files.merge(more);
}

std::set<std::string> ObjectTemplates::known() const
{
    std::set<std::string> known;
    for (const auto& [path, loaded] : templates)
        known.insert(path);
    for (const auto& [path, content] : files)
        known.insert(path);
    return known;
}

std::shared_ptr<const ObjectTemplate> ObjectTemplate::load(const std::string& path)
{
    return the<ObjectTemplates>().get(path);
}

Task<std::shared_ptr<const ObjectTemplate>> ObjectTemplate::load(const Owner&, std::string path)
{
    const Task<> prepared = the<ObjectTemplates>().prepare(path);
    // Reading is waited for without blocking; get then builds from what is in memory.
    co_await prepared;
    co_return the<ObjectTemplates>().get(path);
}

Object& ObjectTemplate::instantiate(Object* parent, bool isActive) const
{
    return isActive ? prototype->clone(parent) : prototype->cloneInactive(parent);
}

// ----------------------------------------------------------------------------------------------------------- objects

Object& createFrom(const Value& content, const std::string& file, Object* parent, bool isActive)
{
    // Without a parent, names are looked up in the current scene.
    Builder builder(file, parent ? parent->scene() : &the<Scenes>().current());
    std::unique_ptr<Object> made = builder.make(content, parent);
    // References are set before the object joins the running scenes. If something is wrong with
    // the content, the exception destroys the half-made tree and the scenes never see it.
    builder.fill();
    return Builder::place(std::move(made), parent, isActive);
}

Object& Builder::place(std::unique_ptr<Object> object, Object* parent, bool isActive)
{
    // Both have to agree: content that says "active": false stays inactive even if the caller asks
    // for an active object.
    object->active &= isActive;
    return the<Scenes>().running->adopt(std::move(object), parent);
}

std::unique_ptr<Object> Builder::make(const Value& content, Object* parent)
{
    std::unique_ptr<Object> object = begin(content, "");
    // The object knows its parent from now on, but the parent doesn't list it until place.
    object->above = parent;
    object->home = home;
    apply(*object, content, "");
    return object;
}

std::unique_ptr<Object> Builder::begin(const Value& content, const std::string& place) const
{
    const Value* const path = content.find("template");
    if (!path)
        return std::make_unique<Object>();
    try {
        // A copy of the template's object is the start, which apply then changes. Errors in the
        // template are reported at the place that names it.
        return Scenes::Running::copy(the<ObjectTemplates>().get(path->text())->object());
    } catch (const std::exception& error) {
        fail(*path, place + "template", error.what());
    }
}

void Builder::apply(Object& object, const Value& content, const std::string& outerPlace)
{
    const auto* const map = content.as<Value::Map>();
    if (!map)
        fail(content, outerPlace, "expected an object, found " + toJson(content).substr(0, 80));
    // The name comes first, whatever the order in the map, because the place in every later
    // message contains it: "House/" and "Door" give "House/Door.position".
    if (const Value* name = content.find("name"))
        readValue(typeOf<std::string>, &object.name, *name, file, outerPlace + "name");
    const std::string place = outerPlace + object.name;
    // apply and addChildren call each other for each level, so this ends content that would
    // otherwise exhaust the stack.
    if (++depth > 100)
        fail(content, place, "nested too deeply");

    // Starts from what the template gave: content with only a position keeps the template's
    // rotation and scale.
    Pose pose = object.localPose();
    for (const auto& [key, value] : *map) {
        const std::string at = place + '.' + key;
        if (key == "name" || key == "template")
            continue;
        if (key == "tag")
            readValue(typeOf<std::string>, &object.tag, value, file, at);
        else if (key == "layer") {
            std::string layer;
            readValue(typeOf<std::string>, &layer, value, file, at);
            // A negative number means that the name is unknown.
            object.layer = the<LayerNames>().find(layer);
            if (object.layer < 0)
                fail(value, at, "no layer is called \"" + layer + '"');
        } else if (key == "active")
            readValue(typeOf<bool>, &object.active, value, file, at);
        else if (key == "position")
            readValue(typeOf<Vec3>, &pose.position, value, file, at);
        else if (key == "rotation") {
            Vec3 angles;
            readValue(typeOf<Vec3>, &angles, value, file, at);
            pose.rotation = Quat::euler(angles);
        } else if (key == "scale") {
            if (value.as<Value::List>())
                readValue(typeOf<Vec3>, &pose.scale, value, file, at);
            else {
                // A single number scales all three axes: 2 becomes (2, 2, 2).
                readValue(typeOf<float>, &pose.scale.x, value, file, at);
                pose.scale.y = pose.scale.z = pose.scale.x;
            }
        } else if (key == "components")
            addComponents(object, value, place);
        else if (key == "children")
            addChildren(object, value, place + '/');
        else
            fail(value, at, "an object has no such entry");
    }
    object.setLocalPose(pose);
    --depth;
}

void Builder::addComponents(Object& object, const Value& content, const std::string& place)
{
    const auto* const map = content.as<Value::Map>();
    if (!map)
        fail(content, place + ".components", "expected an object, found " + toJson(content).substr(0, 80));
    for (const auto& [name, fields] : *map) {
        const std::string at = place + '.' + name;
        // A component that the template brought is changed, not added a second time.
        Component* component = componentNamed(object, name);
        if (!component) {
            const Class* const type = the<Types>().find(classNameIn(name));
            // The name may belong to a registered class that is no component, which can't be
            // added.
            if (!type || !type->view(idOf<Component>()))
                fail(fields, at, "no component is called " + std::string(classNameIn(name)));
            component = &object.add(*type);
            // The name may ask for a later one of its class. If it still doesn't lead to the
            // component just added, an earlier one is missing.
            if (componentNamed(object, name) != component)
                fail(fields, at, "there is no first one");
        }
        // Fields wait for fill, since they may name objects that come later in the content.
        fillings.push_back({component, &fields, at});
    }
}

void Builder::addChildren(Object& object, const Value& content, const std::string& place)
{
    const auto* const list = content.as<Value::List>();
    if (!list)
        fail(content, place + "children", "expected a list, found " + toJson(content).substr(0, 80));
    // Only these can be matched by name. Two new children that are both called "Box" therefore
    // become two objects, and the second doesn't change the first.
    const std::size_t inherited = object.below.size(); // from the template: content may change them
    for (const Value& child : *list) {
        const Value* const name = child.find("name");
        // Found anew for each child, because push_back may move the list and make old iterators
        // invalid.
        const auto end = object.below.begin() + std::ptrdiff_t(inherited);
        const auto known = std::find_if(object.below.begin(), end, [&](const auto& each) {
            // A child with a template of its own is a new object, even if an inherited one has its
            // name.
            return name && !child.find("template") && *name == Value(each->name);
        });
        if (known != end) {
            apply(**known, child, place);
            continue;
        }
        std::unique_ptr<Object> made = begin(child, place);
        // Linked both ways before apply, so that its own children and components are made within
        // the tree. The reference stays valid when the list grows, as only the pointers move.
        made->above = &object;
        Object& added = *made;
        object.below.push_back(std::move(made));
        apply(added, child, place);
    }
}

void Builder::fill()
{
    const ContentChecks& checks = the<ContentChecks>();
    for (const Filling& filling : fillings) {
        const Object& from = filling.component->object();
        // Points a reference at what its name means, seen from the component's object. False means
        // that nothing of the wanted type has that name.
        const Refer refer = [&](const Value& name, TypeId wanted, void* reference) {
            const auto* const path = name.as<std::string>();
            const Named named = path ? findNamed(*path, &from) : Named();
            if (!named)
                return false;
            auto& ref = *static_cast<AnyRef*>(reference);
            if (wanted == idOf<Object>() && !named.component)
                ref.point(named.object, named.object->life());
            else if (wanted == idOf<Owner>())
                ref.point(named.component ? static_cast<Owner*>(named.component) : named.object,
                          named.component ? named.component->life() : named.object->life());
            else {
                // For other types, the first component that can be seen as the wanted type is
                // taken, or only the named one if the name gives a component. The pointer is that
                // view of it, while the life is the component's own.
                void* found = nullptr;
                for (const auto& component : named.object->components())
                    if (!found && (!named.component || named.component == component.get()))
                        if ((found = Object::as(*component, wanted)))
                            ref.point(found, component->life());
                return found != nullptr;
            }
            return true;
        };
        // dynamic_cast<void*> gives the start of the whole object, which is what its type's
        // description counts from; a Component pointer may lie elsewhere in it.
        const Described component(dynamic_cast<void*>(filling.component), filling.component->type());
        if (const Value* enabled = filling.fields->find("enabled")) {
            bool isEnabled = true;
            readValue(typeOf<bool>, &isEnabled, *enabled, file, filling.place + ".enabled");
            filling.component->setEnabled(isEnabled);
            // "enabled" is a switch of every component and not a field of its class, so it is
            // taken out of a copy before the fields are read.
            Value::Map map = filling.fields->map();
            std::erase_if(map, [](const auto& entry) { return entry.first == "enabled"; });
            readFields(component, map, file, filling.place, refer, checks.value);
        } else
            readFields(component, *filling.fields, file, filling.place, refer, checks.value);
        // Fields of this kind are refused by name, with the line of the value at fault.
        for (const auto& [name, value] : filling.fields->map())
            if (const Field* const field = component.type.field(name); field && field->kind == FieldKind::Runtime)
                fail(value, filling.place + '.' + name, "is made anew while the game runs and cannot be written");
        checkCalls(filling);
    }
    // A second round, so that each check sees the other components with their fields filled as
    // well.
    if (checks.component)
        for (const Filling& filling : fillings)
            try {
                checks.component(*filling.component);
            } catch (const std::invalid_argument& error) {
                fail(*filling.fields, filling.place, error.what());
            }
}

void Builder::checkCalls(const Filling& filling)
{
    const Described component(dynamic_cast<void*>(filling.component), filling.component->type());
    // Walks through the component's authored values to find calls, also those within lists of
    // events. A missing operation thus fails while loading and not when the event is raised.
    visitValues(component, FieldKind::Authored, [&](const Type& type, void* value) {
        if (&type != &typeOf<AuthoredCall>)
            return;
        try {
            static_cast<const AuthoredCall*>(value)->check();
        } catch (const std::invalid_argument& error) {
            fail(*filling.fields, filling.place, error.what());
        }
    });
}

void Builder::fail(const Value& value, const std::string& place, const std::string& what) const
{
    // A line of 0 means that none is known, and it is left out. A full message reads like:
    // file:12: House/Door.layer: what is wrong. This always throws, and callers rely on that when
    // they use a pointer right after testing it.
    const std::string line = value.line ? ':' + std::to_string(value.line) : "";
    throw std::invalid_argument(file + line + ": " + (place.empty() ? "" : place + ": ") + what);
}

} // namespace engine
