using System.Collections.Generic;

namespace Engine;

/// <summary>The ears of the game. There is one; without any, sounds are heard from the world's origin.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Listeners = [];
    private readonly AudioFilters filters = new();
    private bool isWarned;

    static AudioListener() => CleanStart.Register(Listeners.Clear);

    /// <summary>What changes everything that is heard.</summary>
    internal static AudioFilter[]? CurrentFilters => Current?.filters.Of(Current.Object);

    private static AudioListener? Current => Listeners.Count > 0 ? Listeners[0] : null;

    protected internal override void OnEnabled() => Listeners.Add(this);
    protected internal override void OnDisabled() => Listeners.Remove(this);

    /// <summary>The frame's end: between two scenes there may have been two listeners for a moment, but now there should be one.</summary>
    internal static void WarnOfOthers()
    {
        for (var i = 1; i < Listeners.Count; i++)
        {
            if (Listeners[i].isWarned) continue;
            Listeners[i].isWarned = true;
            EngineLog.Warning($"There are two listeners; {Listeners[0].Name} goes on listening.", Listeners[i]);
        }
    }

    /// <summary>A place in the world as the ears find it: x to the right, z ahead.</summary>
    internal static Vector3 FromEars(Vector3 place) =>
        Current is { } ears ? Quaternion.Inverse(ears.Transform.Rotation) * (place - ears.Transform.Position) : place;
}
