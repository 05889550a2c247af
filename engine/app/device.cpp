/*
 * Asks the system for the size of its memory and for whether a network interface is running.
 */
#include "engine/app/device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace engine {

int deviceMemory()
{
    // Widened before multiplying, as the bytes may not fit a 32-bit long; the shift by 20 makes
    // mebibytes of them.
    return int((long long)sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20);
}

bool hasNetwork()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return true; // it cannot be told, so whoever asks has to try
    bool found = false;
    // An interface may have no address, so the pointer is checked first. Loopback doesn't count,
    // since it leads nowhere outside.
    for (const ifaddrs* each = all; each; each = each->ifa_next)
        found |= each->ifa_addr && (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6) &&
                 (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK);
    freeifaddrs(all);
    return found;
}

} // namespace engine
