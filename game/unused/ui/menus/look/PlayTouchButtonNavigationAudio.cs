using Engine;

/// <summary>Plays the sound for moving the selection, but not for touch, where there is no selection to move.</summary>
public sealed class PlayTouchButtonNavigationAudio : Component
{
    public ControlledAudioSource navigationAudio = null!;

    public void PlayNavigationAudio()
    {
        if (IngameUIManager.CurrentUIType == IngameUIManager.UIType.Controller) navigationAudio.Play();
    }
}
