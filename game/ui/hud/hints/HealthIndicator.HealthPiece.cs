using Engine;

public sealed partial class HealthIndicator
{
    private sealed class HealthPiece(Transform part)
    {
        public readonly SceneObject place = part.Object;

        /// <summary>The heart itself. The rest of the piece stays visible when the heart is lost.</summary>
        public readonly CanvasGroup? canvasGroup = part.GetInChildren<CanvasGroup>();

        /// <summary>Played when the heart is restored.</summary>
        public readonly ControlledAudioSource? audioSource = part.GetInChildren<ControlledAudioSource>();

        public float healthT = 1f;
        public float healthTargetT = 1f;
    }
}
