#pragma once

#include "Data/World/NoiseEnums.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/audio/audio.h"
#include "engine/core/values.h"

namespace nightlatch {

/// How loud the channels of sound are when the player turns them down.
class AudioConfiguration : public AbstractGameConfiguration
{
public:
    struct ChannelStruct
    {
        AudioGroup mixerGroup = AudioGroup::SFX; // that the channel's sources play into
        std::string volumeKey;                   // a parameter of engine/audio/audio.h
        Vec2 attenuationRange;                   // in decibels: at silence, and at full volume

        /// From 0 to 1, as the player hears it.
        float GetVolume() const;
        void SetVolume(float volume) const;
        void describe(Description& d) { d.authored(NAMED(mixerGroup, volumeKey, attenuationRange)); }
    };
    ChannelStruct MusicChannel, SFXChannel, UIChannel;

    const ChannelStruct& GetChannel(AudioChannel channel) const;
    void describe(Description& d) { d.authored(NAMED(MusicChannel, SFXChannel, UIChannel)); }
};

} // namespace nightlatch
