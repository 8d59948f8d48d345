using Engine;

/// <summary>Plays the sound for moving the selection, except for touch, which has no selection.</summary>
public sealed class PlayTouchButtonNavigationAudio : Component
{
    public ControlledAudioSource navigationAudio = null!;

    public void PlayNavigationAudio()
    {
        if (IngameUIManager.CurrentUIType == IngameUIManager.UIType.Controller) navigationAudio.Play();
    }
}
