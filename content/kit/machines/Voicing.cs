using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Lets a machine be heard.</summary>
public static class Voicing
{
    /// <summary>A sound of effects.txt that a thing makes when it is told to; a loop goes on until it is told to stop.</summary>
    /// <param name="thing">From where it sounds.</param>
    /// <param name="sound">Its name.</param>
    /// <param name="moment">What is more than a noise lets all others step back.</param>
    public static (Order Play, Order Stop) Voice(this SceneObject thing, string sound, Moment? moment = null)
    {
        var takes = Sounds.Of(sound);
        var speaker = thing.Speaker($"{thing.Name}: {sound}", takes, Mixing.Machines);
        speaker.Loop = Sounds.IsLoop(sound);
        if (moment is { } special) speaker.LowerOthers(special);
        var player = speaker.Object.Add<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        if (speaker.Loop) player.fadeOutDuration = 0.15f;
        player.Identifier = (short)Identifier.Ignore;
        return (Order.Switch(player, true), Order.Switch(player, false));
    }
}
