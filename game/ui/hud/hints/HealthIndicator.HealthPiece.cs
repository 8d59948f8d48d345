using Engine;

public sealed partial class HealthIndicator
{
    /// <summary>One heart.</summary>
    private sealed class HealthPiece(Transform part)
    {
        public readonly CanvasGroup? canvasGroup = part.Get<CanvasGroup>();

        /// <summary>Heard when the heart comes back.</summary>
        public readonly ControlledAudioSource? audioSource = part.GetInChildren<ControlledAudioSource>();

        public float healthT = 1f;
        public float healthTargetT = 1f;
    }
}
