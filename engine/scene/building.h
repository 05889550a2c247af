#pragma once

#include "engine/core/value.h"
#include "engine/scene/object_template.h"
#include "engine/scene/scenes.h"

#include <set>

/// From content to objects.
namespace engine {

/// Where the object or scene of this path below content/ is written.
std::string contentFile(const std::string& path);

/// Files of content by their path below content/.
using ContentFiles = std::map<std::string, Value>;

/// The file, with those of the templates that it names but for the known ones. Runs on a worker; `folder` is content/.
ContentFiles readContent(const std::string& folder, const std::string& path, std::set<std::string> known);

/// The templates that were asked for, and files that are read but not yet needed.
class ObjectTemplates : public Owner
{
public:
    std::shared_ptr<const ObjectTemplate> get(const std::string& path);
    /// Done when get() needs no file any more. A file is read once, however many wait for it, and they go on in the
    /// order of asking.
    Task<> prepare(const std::string& path);
    void add(ContentFiles files);
    std::set<std::string> known() const;

private:
    Task<> read(std::string path);
    std::map<std::string, Task<>> reads;                                    // that go on
    std::map<std::string, std::shared_ptr<const ObjectTemplate>> templates; // none while it is being built
    ContentFiles files;
};

/// Makes objects that stand nowhere yet, and fills their fields once all are there.
class Builder
{
public:
    /// References may name what is in the scene, if there is one.
    Builder(const std::string& file, Scene* home) : file(file), home(home) {}

    std::unique_ptr<Object> make(const Value& content, Object* parent);
    void fill();
    static Object& place(std::unique_ptr<Object> object, Object* parent, bool isActive);

private:
    struct Filling
    {
        Component* component;
        const Value* fields;
        std::string place;
    };
    std::unique_ptr<Object> begin(const Value& content, const std::string& place) const; // new, or from its template
    void apply(Object& object, const Value& content, const std::string& place);
    void addComponents(Object& object, const Value& content, const std::string& place);
    void addChildren(Object& object, const Value& content, const std::string& place);
    void checkCalls(const Filling& filling);
    [[noreturn]] void fail(const Value& value, const std::string& place, const std::string& what) const;

    const std::string file;
    Scene* const home;
    std::vector<Filling> fillings;
    int depth = 0;
};

} // namespace engine
