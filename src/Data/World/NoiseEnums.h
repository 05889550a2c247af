#pragma once

namespace nightlatch {

enum class NoiseMode { OneShot, Constant };

enum class NoiseLoudness { None, Low, Medium, High };

/// When a noise makes those who hear it suspicious.
enum class NoiseSuspicious { No, Yes, InProperty, DuringNight };

/// When the player is shown how far a noise reaches.
enum class NoiseVisibility { Always, Never, NPCNearby };

/// Of the mixer.
enum class AudioChannel { Music, SFX, UI };

} // namespace nightlatch
