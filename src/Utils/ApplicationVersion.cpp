/*
 * Hands out the build's APPLICATION_VERSION, so that callers need not see the macro.
 */
#include "Utils/ApplicationVersion.h"

const char* nightlatch::ApplicationVersion()
{
    return APPLICATION_VERSION;
}
