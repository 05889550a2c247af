#include "Database/DB.h"

#include "engine/core/runtime.h"

namespace nightlatch {

Static& DB::Static()
{
    return the<nightlatch::Static>();
}

Templates& DB::Templates()
{
    return the<nightlatch::Templates>();
}

DataLists& DB::DataLists()
{
    return the<nightlatch::DataLists>();
}

Dynamic& DB::Dynamic()
{
    return the<nightlatch::Dynamic>();
}

} // namespace nightlatch
