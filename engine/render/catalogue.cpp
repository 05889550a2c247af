/*
 * Reads the tables of named content at the start and hands out its entries by name or index. Names
 * map to places in the rows, which only grow, so an index stays valid. Shapes go into `forms`
 * first and get their meshes when form() asks for them; builtForm() hands out the same entry
 * without building it.
 */
#include "engine/render/catalogue.h"

#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"

#include <stdexcept>

namespace engine {

// The index is taken just before the entry is added, so name and place agree. A name must be
// unique across all files of its folder, not just within one.
template <class T>
void Catalogue::readTables(const char* folder, std::vector<T>& things, Names& names)
{
    const std::string path = the<Folders>().shipped + "/" + folder;
    for (const std::string& name : filesIn(path)) {
        const std::string file = path + "/" + name;
        const Value table = readJson(file);
        for (const auto& [name, fields] : table.map()) {
            if (!names.insert({name, int(things.size())}).second)
                throw std::invalid_argument(file + ": there is another " + name);
            readFields(&things.emplace_back(), fields, file, name);
        }
    }
}

Catalogue::Catalogue()
{
    std::vector<Shape> shapes;
    readTables("shapes", shapes, shapeNames);
    readTables("patterns", patterns, patternNames);
    readTables("materials", materials, materialNames);
    readTables("looks", looks, lookNames);
    // The plain pattern at 0 counts too, so 128 entries are 127 from content.
    if (patterns.size() > 128)
        throw std::invalid_argument("content/patterns: there are more than 127 patterns");
    // Called only for its exception: a material with an unknown pattern fails now and not when it
    // is used.
    for (const Material& material : materials)
        pattern(material.pattern);
    for (Shape& shape : shapes)
        forms.emplace_back().shape = std::move(shape);
    // A loop of its own, after all forms exist, so a shape can name a far one that was read later.
    for (Form& form : forms)
        for (const FarShape& far : form.shape.far)
            form.far.push_back({far.beyond, this->shape(far.shape)});
}

int Catalogue::find(const Names& names, const std::string& name, const char* what)
{
    const auto found = names.find(name);
    if (found == names.end())
        throw std::invalid_argument("there is no " + std::string(what) + " named " + name);
    return found->second;
}

const Material& Catalogue::material(const std::string& name) const
{
    return materials[std::size_t(find(materialNames, name, "material"))];
}

const Look& Catalogue::look(const std::string& name) const
{
    return looks[std::size_t(find(lookNames, name, "look"))];
}

// Named shapes are compared too, so an equal one gives back its index. The deque keeps references
// from form() valid when another form is added.
int Catalogue::addShape(const Shape& shape)
{
    for (std::size_t i = 0; i < forms.size(); ++i)
        if (forms[i].shape == shape)
            return int(i);
    Form& form = forms.emplace_back();
    form.shape = shape;
    for (const FarShape& far : shape.far)
        form.far.push_back({far.beyond, this->shape(far.shape)});
    return int(forms.size() - 1);
}

const Catalogue::Form& Catalogue::form(int shape)
{
    Form& form = forms[std::size_t(shape)];
    if (!form.isBuilt) {
        form.mesh = build(form.shape);
        form.bounds = form.mesh.bounds();
        // Set before the far shapes are built, so shapes that name each other don't recurse for
        // ever.
        form.isBuilt = true;
        for (const Form::Far& far : form.far) // now, and not when somebody walks away
            this->form(far.shape);
    }
    return form;
}

} // namespace engine
