#pragma once

namespace nightlatch {

/// On a class of models that the game can't go on without: when the content no longer has the record from which the
/// player's was made, his is read as the first one there is.
struct Indispensable
{
};

// Marks that a template puts on its fields, for TemplateModelFactory.

/// A template's field that is copied to the models made from it: into the field of the same name, or the one named
/// here. A field may have several.
struct Transfer
{
    const char* CustomName = "";
};

/// A template reference under Transfer that gives the same model each time, instead of a new one.
struct Unique
{
};

} // namespace nightlatch
