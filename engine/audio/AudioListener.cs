using System.Collections.Generic;

namespace Engine;

/// <summary>
/// The position and orientation from which sounds are heard. A scene should have one listener; without any, the world's origin is used.
/// </summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Listeners = [];
    private readonly AudioFilters filters = new();
    private bool isWarned;

    static AudioListener() => CleanStart.Register(Listeners.Clear);

    /// <summary>The filters for the complete mix.</summary>
    internal static AudioFilter[]? CurrentFilters => Current?.filters.Of(Current.Object);

    private static AudioListener? Current => Listeners.Count > 0 ? Listeners[0] : null;

    protected internal override void OnEnabled() => Listeners.Add(this);
    protected internal override void OnDisabled() => Listeners.Remove(this);

    /// <summary>
    /// Logs a warning for each additional listener. Called at the end of the frame, because two listeners can exist briefly during a scene
    /// change.
    /// </summary>
    internal static void WarnOfOthers()
    {
        for (var i = 1; i < Listeners.Count; i++)
        {
            if (Listeners[i].isWarned) continue;
            Listeners[i].isWarned = true;
            EngineLog.Warning($"There is more than one audio listener. Only {Listeners[0].Name} is used.", Listeners[i]);
        }
    }

    /// <summary>Converts a world position into the listener's space: x points right, z forwards.</summary>
    internal static Vector3 FromEars(Vector3 place) =>
        Current is { } ears ? Quaternion.Inverse(ears.Transform.Rotation) * (place - ears.Transform.Position) : place;
}
