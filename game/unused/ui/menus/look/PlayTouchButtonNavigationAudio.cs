using Engine;

/// <summary>Sounds for whoever steers a selection; fingers hear only what they do.</summary>
public sealed class PlayTouchButtonNavigationAudio : Component
{
    public ControlledAudioSource navigationAudio = null!;

    public void PlayNavigationAudio()
    {
        if (IngameUIManager.CurrentUIType == IngameUIManager.UIType.Controller) navigationAudio.Play();
    }
}
