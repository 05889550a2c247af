#pragma once

/// What the game wants to know of the machine that it runs on.
namespace engine {

/// All of its memory, in megabytes.
int deviceMemory();

/// Whether it has any way out: a cable, a wireless network, a carrier. That does not mean that somebody answers.
bool hasNetwork();

} // namespace engine
