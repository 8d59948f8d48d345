/*
 * Lists the mixers that AudioManager loads. Clear and Add work on the array by reference, and the
 * order of its entries is also the order of the saved mixer states.
 */
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.LegacyManagers;

public sealed class AudioMixerInfoCollection : DataAsset
{
    public AudioMixerInfo[] audioMixers = [];

    public void Clear() => ArrayUtility.Clear(ref audioMixers);

    public void Add(AudioMixer mixer, MixerSnapshot[] snapshots, int defaultSnapshotIndex, string[] parameters) =>
        ArrayUtility.Add(ref audioMixers, new AudioMixerInfo
        {
            audioMixer = mixer, snapshots = snapshots, defaultSnapshotIndex = defaultSnapshotIndex, parameters = parameters
        });
}
