using System;
using QuenbyCore.Utility;

public sealed partial class ScreenFader
{
    /// <summary>How a fade looks and sounds. Times are in seconds.</summary>
    [Serializable]
    public sealed class Settings
    {
        public float fadeOutDuration = 1f;
        public Interpolation fadeOutInterpolation = Interpolation.Linear;

        /// <summary>The audio mood during the fade-out.</summary>
        public AudioMixerSnapshotState? fadeOutAudioSnapshot;

        public float fadeInDuration = 2.6f;
        public Interpolation fadeInInterpolation = Interpolation.Linear;
        public AudioMixerSnapshotState? fadeInAudioSnapshot;
        public bool showLoadingText;
    }
}
