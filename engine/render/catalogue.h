#pragma once

#include "engine/render/look.h"
#include "engine/render/material.h"
#include "engine/render/pattern.h"
#include "engine/render/shape.h"

#include <deque>

namespace engine {

/// The shapes, patterns, materials and looks that content can name. Each file below content/shapes/, content/patterns/,
/// content/materials/ and content/looks/ is a table of them.
class Catalogue
{
public:
    /// Reads the tables. A wrong one is a std::invalid_argument that names the file and the place.
    Catalogue();

    // These throw std::invalid_argument for an unknown name.
    int shape(const std::string& name) const { return find(shapeNames, name, "shape"); }
    const Material& material(const std::string& name) const;
    const Look& look(const std::string& name) const;
    Look lookAtHour(float hour) const { return engine::lookAtHour(looks, hour); }

    /// The empty name is the plain pattern, 0.
    int pattern(const std::string& name) const { return find(patternNames, name, "pattern"); }
    bool isPicture(int pattern) const { return patterns[std::size_t(pattern)].isPicture; }

    /// A shape that has no name because only one thing has it. The same one twice is one.
    int addShape(const Shape& shape);

    /// A shape's triangles, built when they are first asked for.
    struct Form
    {
        Shape shape;
        Mesh mesh;
        Bounds bounds;
        struct Far
        {
            float beyond;
            int shape;
        };
        std::vector<Far> far;
        bool isBuilt = false;
    };
    const Form& form(int shape);
    const Form& builtForm(int shape) const { return forms[std::size_t(shape)]; }
    int shapeCount() const { return int(forms.size()); }
    int patternCount() const { return int(patterns.size()); }
    const Pattern& patternAt(int index) const { return patterns[std::size_t(index)]; }

private:
    using Names = std::unordered_map<std::string, int>;
    static int find(const Names& names, const std::string& name, const char* what);
    template <class T>
    void readTables(const char* folder, std::vector<T>& things, Names& names);

    std::deque<Form> forms;
    std::vector<Material> materials;
    std::vector<Pattern> patterns{1};
    std::vector<Look> looks;
    Names shapeNames, materialNames, patternNames{{"", 0}}, lookNames;
};

} // namespace engine
