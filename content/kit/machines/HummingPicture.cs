using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Makes an uncollected picture hum its note on the first beat of each bar whose chord contains the note. Direction and volume lead the
/// player to the picture.
/// </summary>
public sealed class HummingPicture : Component
{
    private const float Earshot = 13f;

    public ControlledAudioSource voice = null!;

    /// <summary>The hummed note, in semitones above C.</summary>
    public int note;

    private Band? band;

    internal static void Make(SceneObject picture, CollectibleType type)
    {
        var humming = picture.Add<HummingPicture>();
        (humming.voice, humming.note) = (picture.Speaker("Hum", Album.Hum(type)), Album.Note(type));
        var nearness = humming.voice.Object.Add<Fake3DAudioListener>();
        nearness.audioSource = humming.voice;
        nearness.radius = Earshot;
        nearness.volumeSpeed = 2f;
        nearness.interpolation = new ExtendedCurve(QuenbyCore.Utility.Interpolation.Linear);
        (nearness.panStereo, nearness.panningSpeed) = (true, 2f);
    }

    protected override void OnStart()
    {
        band = SceneObject.FindFirst<Band>();
        DialogueManager.Instance.AddSubscriber(Hum, DialogueEvent.Filament);
    }

    protected override void OnDestroyed() => DialogueManager.RemoveSubscriber(Hum, DialogueEvent.Filament);

    private void Hum()
    {
        var isWaiting = Get<Useable>() is { CanBeUsed: true } && !CombatManager.InCombat && band.OrNull()?.Fits(note) != false;
        if (isWaiting && PlayerManager.PlayerExists && (PlayerManager.Position - Transform.Position).SqrLength < Earshot * Earshot)
            voice.Play();
    }
}
