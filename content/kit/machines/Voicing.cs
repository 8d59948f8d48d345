using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Lets a machine be heard.</summary>
public static class Voicing
{
    /// <summary>A sound of effects.txt that a thing makes when it is told to; a loop goes on until it is told to stop.</summary>
    public static (Order Play, Order Stop) Voice(this SceneObject thing, string sound)
    {
        var takes = Sounds.Of(sound);
        var speaker = thing.Speaker($"{thing.Name}: {sound}", takes, Mixing.Machines);
        speaker.Loop = Sounds.IsLoop(sound);
        var player = speaker.Object.Add<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        if (speaker.Loop) player.fadeOutDuration = 0.15f;
        player.Identifier = (short)Identifier.Ignore;
        return (Order.Switch(player, true), Order.Switch(player, false));
    }
}
