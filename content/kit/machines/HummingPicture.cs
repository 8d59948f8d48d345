using Engine;

namespace Vimbrel.Content;

/// <summary>A picture that waits to be found hums its note on the first beat of a bar. It is heard from its side, and louder from nearer:
/// so it leads whoever listens to it.</summary>
public sealed class HummingPicture : Component
{
    private const float Earshot = 13f;

    public ControlledAudioSource voice = null!;

    internal static void Make(SceneObject picture, AudioClip[] hum)
    {
        var humming = picture.Add<HummingPicture>();
        humming.voice = picture.Speaker("Hum", hum);
        var nearness = humming.voice.Object.Add<Fake3DAudioListener>();
        (nearness.audioSource, nearness.radius, nearness.volumeSpeed) = (humming.voice, Earshot, 2f);
        (nearness.panStereo, nearness.panningSpeed) = (true, 2f);
    }

    protected override void OnStart() => DialogueManager.Instance.AddSubscriber(Hum, DialogueEvent.Filament);

    protected override void OnDestroyed() => DialogueManager.RemoveSubscriber(Hum, DialogueEvent.Filament);

    private void Hum()
    {
        var isWaiting = Get<Useable>() is { CanBeUsed: true } && !CombatManager.InCombat;
        if (isWaiting && PlayerManager.PlayerExists && (PlayerManager.Position - Transform.Position).SqrLength < Earshot * Earshot)
            voice.Play();
    }
}
