using Engine;

/// <summary>Plays a random speech sound when the E key is pressed.</summary>
public sealed class SpeakTester : Component
{
    public AudioClip[] dummySpeakArray = [];

    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.E) || dummySpeakArray.Length == 0 || Get<AudioSource>() is not { } voice) return;
        voice.Clip = dummySpeakArray[SharedRandom.Range(0, dummySpeakArray.Length)];
        voice.Play();
    }
}
