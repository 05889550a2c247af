/*
 * Builds and keeps the descriptions through which other code handles objects without knowing their
 * C++ types. describeClass() makes a sample, lets describe() report its members to a Description,
 * and turns their addresses into offsets; the finished Class goes into one table for the process,
 * which classOf() here only reads. Copying and visiting walk those fields recursively, led by the
 * Kind of each Type. Types is a separate index by name, and enumerations get their member names
 * from text that the compiler spelled.
 */
#include "engine/core/types.h"

#include "engine/core/inject.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <cxxabi.h>
#include <mutex>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace engine {

namespace {

// Lives as long as the code that it describes, so that nothing outlives it. Workers read content too, so several
// threads may ask at once.
struct Table
{
    // Held for a whole description. It is recursive so that one which leads to another class on
    // the same thread gets through.
    std::recursive_mutex describing;
    std::mutex mutex; // for a moment at a time
    // Both maps keep an element where it is when they grow, so a TypeId or Class& that was handed
    // out stays good.
    std::unordered_map<std::type_index, TypeName> names;
    std::unordered_map<TypeId, Class> classes;
};

Table& table()
{
    static Table& table = *new Table;
    return table;
}

} // namespace

TypeId idOfClass(const std::type_info& type)
{
    const std::lock_guard lock(table().mutex);
    auto& names = table().names;
    if (const auto found = names.find(type); found != names.end())
        return &found->second;
    // The demangled name comes from malloc and has to go back through free.
    const std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    return &names.emplace(type, TypeName{text.get()}).first->second;
}

namespace {

// The compiler writes down the bases of every class for dynamic_cast; the C++ ABI says how to read them.
void collectViews(const std::type_info& type, std::size_t offset, std::vector<SeenAs>& views)
{
    // The class itself comes first, at offset 0, then its public bases, depth first.
    views.push_back({idOfClass(type), offset});
    // This kind of type_info means one public, non-virtual base at the very start, so the offset
    // is passed on unchanged.
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
        collectViews(*single->__base_type, offset, views);
    else if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
        for (unsigned i = 0; i < several->__base_count; ++i) {
            const auto& base = several->__base_info[i];
            // Where a virtual base lies depends on the whole object, so there is no fixed offset
            // to note.
            if (base.__is_virtual_p())
                throw std::logic_error(idOfClass(type)->text + " has a virtual base and cannot be described");
            // Offsets add up on the way: a base at 16 that has a base of its own at 8 puts the
            // latter at 24. Bases that are not public are left out.
            if (base.__is_public_p())
                collectViews(*base.__base_type, offset + std::size_t(base.__offset()), views);
        }
}

// Takes the first entry off a list like "a, b, c".
std::string_view takeEntry(std::string_view& list)
{
    const std::string_view entry = list.substr(0, list.find(','));
    // Skips the entry and the ", " behind it: "a, b, c" leaves "b, c". The last entry has no
    // separator, and min() then leaves an empty list.
    list.remove_prefix(std::min(entry.size() + 2, list.size()));
    return entry;
}

// "game::List<game::Door>" -> "List<game::Door>"
std::string_view withoutNamespace(std::string_view name)
{
    const auto colon = name.substr(0, name.find('<')).rfind("::");
    return colon == name.npos ? name : name.substr(colon + 2);
}

// "... [with auto M = &game::Door::open]" -> "open"
std::string_view methodName(std::string_view function)
{
    const auto start = function.rfind(':') + 1;
    return function.substr(start, function.rfind(']') - start);
}

// The answer points into the vector and is good only until that grows.
template <class Entry>
const Entry* findNamed(const std::vector<Entry>& entries, std::string_view name)
{
    const auto found = std::find_if(entries.begin(), entries.end(), [&](auto& entry) { return entry.name == name; });
    return found == entries.end() ? nullptr : &*found;
}

// Injected members report here while a sample is made.
struct InjectedMember
{
    const void* member;
    Need need;
};
// Null except while a sample is made on this thread, so injected members of ordinary objects
// report nothing.
thread_local std::vector<InjectedMember>* injectedMembers = nullptr;

void reportInjected(const void* member, const std::type_info& pointerToWanted, Need::Count count)
{
    // The offset stays 0 for now: a member knows its own address, but where the sample begins is
    // known only once make() returns.
    if (injectedMembers)
        injectedMembers->push_back({member, {idOf(pointerToWanted), count, 0}});
}

} // namespace

TypeId idOf(const std::type_info& pointerToClass)
{
    // typeid(T*) exists for a T that is only declared; typeid(T) does not.
    return idOfClass(*static_cast<const abi::__pointer_type_info&>(pointerToClass).__pointee);
}

detail::InjectedOne::InjectedOne(const std::type_info& pointerToWanted, bool required)
{
    reportInjected(this, pointerToWanted, required ? Need::One : Need::OneOrNone);
}

void* detail::InjectedOne::fail(const std::type_info& pointerToWanted) const
{
    const std::string& wanted = idOf(pointerToWanted)->text;
    throw std::logic_error(asker ? std::string(asker) + " uses " + wanted + ", which has ended"
                                 : wanted + " is used before it was injected");
}

detail::InjectedAll::InjectedAll(const std::type_info& pointerToWanted)
{
    reportInjected(this, pointerToWanted, Need::All);
}

// ------------------------------------------------------------------------------------------------- descriptions

const Class& ClassSource::describeClass() const
{
    // Locked before the lookup: a second thread that wants the same class waits here and then
    // finds what the first one stored.
    const std::lock_guard lock(table().describing);
    const TypeId id = idOfClass(type);
    if (const Class* const known = knownClass(id))
        return *known;
    Class result;
    result.id = id;
    result.name = withoutNamespace(id->text);
    result.size = size;
    result.make = make;
    result.destroy = destroy;
    result.copy = copy;
    collectViews(type, 0, result.views);

    std::vector<InjectedMember> injected;
    // make() runs the constructors, and the injected members among them report into this list;
    // that of an outer description is set aside meanwhile.
    auto* const outer = std::exchange(injectedMembers, &injected);
    const std::unique_ptr<void, void (*)(void*)> sample(make(), destroy);
    injectedMembers = outer;

    Description description(result, sample.get());
    describe(sample.get(), description);
    // The sample may own other objects whose injected members reported too. For a sample of 64
    // bytes at 1000, a member at 1016 gets offset 16 and is kept; one at 5000 gets 4000 and is
    // not.
    for (InjectedMember& entry : injected)
        if ((entry.need.offset = description.offsetOf(entry.member)) < size)
            result.needs.push_back(entry.need);
    // Sorted only after describe(), because addMark() counts on fields standing in the order they
    // were added. Fields of equal order() keep that order.
    std::stable_sort(result.fields.begin(), result.fields.end(),
                     [](const Field& a, const Field& b) { return a.order() < b.order(); });
    // Taken this late because it is not recursive, and idOfClass() and knownClass() lock it during
    // the steps above.
    const std::lock_guard moment(table().mutex);
    return table().classes.emplace(id, std::move(result)).first->second;
}

std::size_t Description::offsetOf(const void* member) const
{
    // Unsigned on purpose of the callers' check: an address before the sample wraps round to a
    // huge number, so one comparison with the size rejects both sides.
    return reinterpret_cast<std::uintptr_t>(member) - reinterpret_cast<std::uintptr_t>(sample);
}

std::size_t Description::offsetOf(const std::type_info& base) const
{
    return result.view(idOfClass(base))->offset;
}

void Description::setName(TypeId of, const char* name)
{
    // While a derived class is described, a name given for its base is ignored.
    if (of == result.id)
        result.name = name;
}

Description::Fields Description::addFields(FieldKind kind, const char* names, Members members)
{
    const std::size_t first = result.fields.size();
    std::string_view rest = names;
    for (const Member& member : members) {
        std::string_view name = takeEntry(rest);
        name = name.substr(name.rfind('.') + 1); // a function beside the class writes NAMED(v.x)
        // Looks at all fields added so far, not just those of this call.
        if (result.field(name))
            throw std::logic_error(result.name + " describes " + std::string(name) + " twice");
        if (offsetOf(member.at) >= result.size)
            throw std::logic_error(std::string(name) + " is no member of " + result.name);
        result.fields.push_back({{}, name, member.type, kind, offsetOf(member.at)});
    }
    return {*this, first};
}

void Description::addComputed(const char* spelled, const std::type_info& owner, const Type& type,
                              void (*compute)(const void*, Callback<const void*>))
{
    // The offset leads to the part of the object that has the method, not to a member;
    // Field::look() hands compute that address.
    result.fields.push_back({{}, methodName(spelled), &type, FieldKind::Computed, offsetOf(owner), compute});
}

void Description::addOperation(const char* spelled, const std::type_info& owner, std::vector<const Type*> arguments,
                               const Type* answer,
                               void (*call)(void*, Callback<std::size_t, void*>, Callback<const void*>))
{
    result.operations.push_back({methodName(spelled), std::move(arguments), answer, offsetOf(owner), call});
}

void Description::addHandler(const std::type_info& signal, const std::type_info& owner, int order,
                             void (*receive)(void*, const void*))
{
    result.handlers.push_back({idOf(signal), order, offsetOf(owner), receive});
}

void Description::addMark(const std::type_info& type, const void* mark)
{
    result.marks.push_back({idOf(type), mark});
}

void Description::addMark(std::size_t firstField, const std::type_info& type, const void* mark)
{
    // Goes on to the end of the list: with 5 fields and firstField 3, fields 3 and 4 get the mark.
    // Fields added later do not.
    for (std::size_t i = firstField; i < result.fields.size(); ++i)
        result.fields[i].marks.push_back({idOf(type), mark});
}

// --------------------------------------------------------------------------------------------------- looking up

void Field::look(const void* object, Callback<const void*> look) const
{
    // Offsets count from the start of the described class, so a pointer to one of its bases must
    // not be passed here unless both addresses are equal.
    const void* const at = static_cast<const char*>(object) + offset;
    if (compute)
        compute(at, look);
    else
        look(at);
}

const Field* Class::field(std::string_view name) const
{
    return findNamed(fields, name);
}

const Operation* Class::operation(std::string_view name) const
{
    return findNamed(operations, name);
}

const Operation* Class::setter(std::string_view member) const
{
    // For "active", "setActive" fits: 9 letters are 3 + 6, the fourth is 'A' and the rest is
    // "ctive". The length and the empty member are checked before single letters are read.
    const auto sets = [member](const Operation& operation) {
        const std::string_view name = operation.name;
        return operation.arguments.size() == 1 && name.size() == 3 + member.size() && !member.empty() &&
               (name.starts_with("set") || name.starts_with("Set")) &&
               name[3] == std::toupper(static_cast<unsigned char>(member[0])) && name.substr(4) == member.substr(1);
    };
    const auto found = std::find_if(operations.begin(), operations.end(), sets);
    if (found != operations.end())
        return &*found;
    // Comes second, so for "isActive" a setIsActive wins over setActive. The name must be longer
    // than "is", or nothing would be left to look for.
    const bool asksWhether = member.starts_with("is") && member.size() > 2; // isActive: setActive
    return asksWhether ? setter(member.substr(2)) : nullptr;
}

const SeenAs* Class::view(TypeId type) const
{
    // A base that is inherited along two paths has two entries; the first one counts.
    const auto found = std::find_if(views.begin(), views.end(), [&](auto& view) { return view.type == type; });
    return found == views.end() ? nullptr : &*found;
}

const Class* knownClass(TypeId type)
{
    const std::lock_guard lock(table().mutex);
    const auto found = table().classes.find(type);
    return found == table().classes.end() ? nullptr : &found->second;
}

const Class& classOf(TypeId type)
{
    // A TypeId alone gives no way to make a sample, so nothing is described here: the class must
    // be in the table already.
    const Class* const known = knownClass(type);
    if (!known)
        throw std::logic_error(type->text + " is missing in its module's list of types");
    return *known;
}

const Class& classOf(const std::type_info& type)
{
    return classOf(idOfClass(type));
}

// ------------------------------------------------------------------------------------------------------ copying

namespace {

void copyValue(const Type& type, void* to, const void* from, bool mayShare)
{
    // Only handles have `shared`; this is one that holds no value.
    const bool isNone = type.shared && !type.shared(from);
    // References and Value have no `each` and are shared even in a clone. An empty handle is
    // shared too, which makes `to` empty. A handle with a value goes on to the element-wise copy
    // below when mayShare is false.
    if (type.share && (mayShare || isNone || !type.each)) {
        type.share(to, from);
        if (type.separate && !mayShare && !isNone)
            type.separate(to);
        return;
    }
    switch (type.kind) {
    case Kind::Boolean:
    case Kind::Integer:
    case Kind::Real:
    case Kind::Enumeration:
        std::memcpy(to, from, type.size);
        break;
    case Kind::Text:
        *static_cast<std::string*>(to) = *static_cast<const std::string*>(from);
        break;
    case Kind::Record:
        if (type.toText && type.record().fields.empty()) // all of it is in its short form
            type.assign(to, from);
        // Takes stored fields of every kind, unlike copyFields(), which chooses by kind. A
        // computed field has no place of its own to write to.
        for (const Field& field : type.record().fields)
            if (!field.compute)
                copyValue(*field.type, static_cast<char*>(to) + field.offset,
                          static_cast<const char*>(from) + field.offset, mayShare);
        break;
    case Kind::List:
    case Kind::Map:
    case Kind::Observable: {
        // `each` shows elements in turn while `replace` asks for them by index, so their addresses
        // are collected first. They point into `from`, which must not change until the copy is
        // done.
        std::vector<std::pair<const void*, const void*>> elements;
        type.each(from, [&](const void* key, const void* element) { elements.emplace_back(key, element); });
        // A handle that has a value already keeps it and gets new contents, so others that share
        // it see them; an empty one gets a value of its own.
        type.replace(to, elements.size(), [&](std::size_t i, void* key, void* element) {
            if (key)
                copyValue(*type.key, key, elements[i].first, mayShare);
            copyValue(*type.element, element, elements[i].second, mayShare);
        });
        break;
    }
    case Kind::Reference:
        break; // shared
    }
}

void visitValue(const Type& type, void* at, Callback<const Type&, void*> visit)
{
    // Relies on the order of Kind: everything before Record is a plain value with nothing inside
    // to visit.
    if (type.kind < Kind::Record)
        return;
    // The outer value comes first, so the walk below goes through whatever visit() has left in it.
    // References are shown but not followed, so objects that refer to each other cause no endless
    // walk.
    visit(type, at);
    if (type.kind == Kind::Record)
        visitValues({at, type.record()}, FieldKind::Authored | FieldKind::Saved | FieldKind::Runtime, visit);
    else if (type.each && type.element->kind >= Kind::Record)
        type.each(at, [&](const void*, const void* element) {
            // Only elements are walked, not the keys of a map. The pointer leads straight into the
            // container, so visit() must not add or remove elements there.
            visitValue(*type.element, const_cast<void*>(element), visit);
        });
}

void copyFields(ConstDescribed from, Described to, FieldKind kinds, bool mayShare)
{
    for (const Field& field : to.type.fields) {
        // Within one class a field is its own source; between two classes the name decides. Fields
        // that only `from` has are passed over.
        const Field* source = &from.type == &to.type ? &field : from.type.field(field.name);
        // The kind is that of the target's field. Types are compared by address, so an int is not
        // copied into a float of the same name.
        if (field.kind & kinds && source && source->type == field.type && !source->compute)
            copyValue(*field.type, to.at(field.offset), from.at(source->offset), mayShare);
    }
}

} // namespace

void copyValue(const Type& type, void* to, const void* from)
{
    // With sharing, a Property in the copy refers to the same value as the one it was copied from.
    copyValue(type, to, from, true);
}

void copyFields(ConstDescribed from, Described to, FieldKind kinds)
{
    copyFields(from, to, kinds, true);
}

void cloneFields(ConstDescribed from, Described to, FieldKind kinds)
{
    // Without sharing, handles get values of their own, also inside records and lists, while
    // references still point to the same objects.
    copyFields(from, to, kinds, false);
}

void visitValues(Described object, FieldKind kinds, Callback<const Type&, void*> visit)
{
    // `kinds` chooses among the fields of this object only; records inside it are walked with all
    // stored kinds.
    for (const Field& field : object.type.fields)
        if (field.kind & kinds)
            visitValue(*field.type, object.at(field.offset), visit);
}

// ------------------------------------------------------------------------------------------------------- Types

void Types::add(const Class& type)
{
    // Names usually carry no namespace, so two classes called Door clash even if they come from
    // different ones. The first stays.
    if (!classes.emplace(type.name, &type).second)
        throw std::logic_error("two classes are called " + type.name);
}

const Class* Types::find(std::string_view name) const
{
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : found->second;
}

std::vector<const Class*> Types::allOf(TypeId type) const
{
    std::vector<const Class*> found;
    // A class is the first of its own views, so `type` itself is among the answers if it was
    // added.
    for (const auto& [name, each] : classes)
        if (each->view(type))
            found.push_back(each);
    std::stable_sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->order() < b->order(); });
    return found;
}

void* Types::make(std::string_view name, TypeId as) const
{
    const Class* type = find(name);
    const SeenAs* view = type ? type->view(as) : nullptr;
    // An unknown name and a known class that cannot be seen as `as` fail alike.
    if (!view)
        throw std::invalid_argument("no " + std::string(withoutNamespace(as->text)) + " is called \"" +
                                    std::string(name) + '"');
    // The answer points to the `as` part and must be cast to just that type: an object at 1000
    // with this view at 16 gives 1016.
    return static_cast<char*>(type->make()) + view->offset;
}

// ------------------------------------------------------------------------------------------------ enumerations

Enumeration detail::enumerationFrom(std::string_view spelled, bool isFlags)
{
    // "... [with auto ...Values = {Door::Closed, Door::Open, (Door)2}]"
    const auto start = spelled.find(" = ") + 4;
    std::string_view values = spelled.substr(start, spelled.find_last_of("}>") - start);

    Enumeration result{{}, isFlags, {}};
    // Entries without a name count as places too, because candidate() works out the value from the
    // place: after Closed, Open and (Door)2 the next is place 3.
    for (int place = 0; !values.empty(); ++place) {
        const std::string_view value = takeEntry(values);
        // A cast such as (Door)2 is a value without a member. A bracket with a colon behind it
        // belongs to a name, as in "(anonymous namespace)::Door::Open".
        if (const auto bracket = value.rfind(')'); bracket != value.npos && value[bracket + 1] != ':')
            continue;
        const auto colon = value.rfind("::");
        result.name = withoutNamespace(value.substr(0, colon));
        result.members.push_back({value.substr(colon + 2), candidate(place, isFlags)});
    }
    return result;
}

std::string Enumeration::textOf(std::int64_t value) const
{
    std::string text;
    for (const Member& member : members) {
        // Compared only while the text is empty; later `value` is just what remains of the flags.
        // With Left = 1 and Right = 2, 3 gives "Left", leaves 2, and ends as "Left, Right".
        if (member.value == value && text.empty())
            return std::string(member.name);
        if (isFlags && value & member.value) {
            text.append(text.empty() ? "" : ", ").append(member.name);
            value &= ~member.value;
        }
    }
    return value == 0 && !text.empty() ? text : std::to_string(value);
}

std::int64_t Enumeration::valueOf(std::string_view text) const
{
    std::int64_t value = 0;
    // Runs at least once, so an empty text is looked up as a name and refused like any other
    // unknown one.
    do {
        std::string_view entry = isFlags ? takeEntry(text) : std::exchange(text, {});
        // The dot is checked as well, so a member whose own name begins with that of the
        // enumeration stays whole.
        if (entry.starts_with(name) && entry.substr(name.size()).starts_with('.')) // "ToolAnimation.Idle"
            entry.remove_prefix(name.size() + 1);
        const Member* member = findNamed(members, entry);
        if (!member) {
            std::string names;
            for (const Member& each : members)
                names.append(names.empty() ? "" : ", ").append(each.name);
            throw std::invalid_argument("no " + std::string(name) + " is called \"" + std::string(entry) + "\", only " +
                                        names);
        }
        value |= member->value;
    } while (!text.empty());
    return value;
}

} // namespace engine
