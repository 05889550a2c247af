#pragma once

#include "Utils/Engine.h"
#include "engine/core/types.h"

#include <unordered_map>

/// What object streams are made of: the codes of their entries, and for each type how its values stand in them. That is
/// worked out once, so that reading and writing look nothing up.
namespace nightlatch {

/// The codes of entries with a name; those without one are higher by 1, unless it says otherwise.
namespace entry {
enum Code : std::uint8_t {
    ReferenceNode = 1,  // an object, which may be referred to again
    StructNode = 3,     // a value
    EndOfNode = 5,      // no name
    StartOfArray = 6,   // no name
    EndOfArray = 7,     // no name
    PrimitiveArray = 8, // no name
    InternalReference = 9,
    ExternalByIndex = 11,
    ExternalByGuid = 13,
    SByte = 15,
    Byte = 17,
    Short = 19,
    UShort = 21,
    Int = 23,
    UInt = 25,
    Long = 27,
    ULong = 29,
    Float = 31,
    Double = 33,
    Decimal = 35,
    Char = 37,
    String = 39,
    Guid = 41,
    Boolean = 43,
    Null = 45,
    TypeName = 47,         // no name
    TypeId = 48,           // no name
    ExternalByString = 50, // and 51 without a name
};
}

/// A text as streams spell it: a width, the count of characters, and two bytes for each of them.
std::string spell(std::string_view text);

struct StoredField;

struct StoredType
{
    enum Form : std::uint8_t {
        Boolean,
        Integer,
        Real,
        Text,
        Enumeration,
        Date,
        Span,
        Record,
        // These are objects of their own, the others are values.
        Reference,
        Property,
        List,
        ByteArray,
        NumberArray,
        Map,
    };
    bool isObject() const { return form >= Reference; }

    const Type* type;
    Form form;
    std::uint8_t code;  // of a number's entry
    std::size_t number; // every stored type has one of its own
    std::string name;   // spelled
    const StoredType *key = nullptr, *element = nullptr;
    const std::vector<StoredField>* fields = nullptr; // of a record
};

struct StoredField
{
    std::string name; // spelled
    std::size_t offset;
    FieldKind kind;
    const StoredType* type;
};

struct StoredClass
{
    const Class* type;
    std::size_t number;
    std::string name;                // spelled
    std::vector<StoredField> fields; // authored and saved ones
};

// Numbers of what has no type in the program: the comparer that stands in every map, and lists and maps of any values.
inline constexpr std::size_t comparerNumber = 0, anyListNumber = 1, anyMapNumber = 2;

/// Of the running program.
class StoredTypes
{
public:
    const StoredType& of(const Type& type);
    const StoredClass& of(const Class& type);
    /// All classes of models, with the data lists that others refer to.
    std::vector<const Class*> models();
    /// The one that streams spell so, or none.
    const StoredClass* findModel(std::string_view spelledName);
    std::size_t count() const { return numbers; }
    /// In bytes, as it was lately.
    std::size_t lengthOfModel = 500;

private:
    std::string nameOf(const Type& type);
    std::string nameOf(const Class& type);
    std::string nameOf(TypeId type);

    std::size_t numbers = 3; // the first ones are below
    std::unordered_map<const Type*, StoredType> types;
    std::unordered_map<const Class*, StoredClass> classes;
    std::unordered_map<std::string_view, const StoredClass*> modelsByName;
};

} // namespace nightlatch
