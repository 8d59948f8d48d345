using Engine;

public sealed partial class HealthIndicator
{
    private sealed class HealthPiece(Transform part)
    {
        public readonly CanvasGroup? canvasGroup = part.Get<CanvasGroup>();

        /// <summary>Played when the heart is restored.</summary>
        public readonly ControlledAudioSource? audioSource = part.GetInChildren<ControlledAudioSource>();

        public float healthT = 1f;
        public float healthTargetT = 1f;
    }
}
