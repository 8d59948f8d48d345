namespace Engine;

/// <summary>The ears of the game. There is one; without any, sounds are heard from the world's origin.</summary>
public sealed class AudioListener : Component
{
    private static AudioListener? current;
    private readonly AudioFilters filters = new();

    static AudioListener() => CleanStart.Register(static () => current = null);

    protected internal override void OnEnabled()
    {
        if (current is null) current = this;
        else EngineLog.Warning($"There are two listeners; {current.Name} goes on listening.", this);
    }

    protected internal override void OnDisabled()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>What changes everything that is heard.</summary>
    internal static AudioFilter[]? CurrentFilters => current?.filters.Of(current.Object);

    /// <summary>A place in the world as the ears find it: x to the right, z ahead.</summary>
    internal static Vector3 FromEars(Vector3 place) =>
        current is null ? place : Quaternion.Inverse(current.Transform.Rotation) * (place - current.Transform.Position);
}
