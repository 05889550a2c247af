/*
 * Finds a channel's settings and turns its volume from 0 to 1 into decibels and back.
 */
#include "Configurations/AudioConfiguration.h"

#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch {

const AudioConfiguration::ChannelStruct& AudioConfiguration::GetChannel(AudioChannel channel) const
{
    switch (channel) {
    case AudioChannel::Music:
        return MusicChannel;
    case AudioChannel::SFX:
        return SFXChannel;
    case AudioChannel::UI:
        return UIChannel;
    }
    throw std::invalid_argument("Invalid channel");
}

float AudioConfiguration::ChannelStruct::GetVolume() const
{
    const auto [silent, full] = attenuationRange;
    // An empty range would divide by zero below.
    if (silent == full)
        return 0;
    const float share = (the<Audio>().parameter(volumeKey) - silent) / (full - silent);
    // Undoes the 0.1 power of SetVolume(): with a range of -80 to 0, -40 is a share of 0.5 and a
    // volume of about 0.001.
    return std::pow(clamp(share, 0.f, 1.f), 10.f);
}

void AudioConfiguration::ChannelStruct::SetVolume(float volume) const
{
    const float share = std::pow(clamp(volume, 0.f, 1.f), 0.1f);
    the<Audio>().setParameter(volumeKey, lerp(attenuationRange.x, attenuationRange.y, share));
}

} // namespace nightlatch
