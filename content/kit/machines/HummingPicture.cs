using Engine;

namespace Vimbrel.Content;

/// <summary>A picture that waits to be found hums its note on the first beat of every bar, for whoever is near.</summary>
public sealed class HummingPicture : Component
{
    private const float Earshot = 6f;

    public ControlledAudioSource voice = null!;

    protected override void OnStart() => DialogueManager.Instance.AddSubscriber(Hum, DialogueEvent.Filament);

    protected override void OnDestroyed() => DialogueManager.RemoveSubscriber(Hum, DialogueEvent.Filament);

    private void Hum()
    {
        var isWaiting = Get<Useable>() is { CanBeUsed: true };
        if (isWaiting && PlayerManager.PlayerExists && (PlayerManager.Position - Transform.Position).SqrLength < Earshot * Earshot)
            voice.Play();
    }
}
