using System;

namespace Engine;

/// <summary>A smoothed ribbon in the world between two moving points, as a blade leaves it.</summary>
public sealed class RibbonTrail : Renderer
{
    [Serialized] private Transform? start;
    [Serialized] private Transform? end;

    /// <summary>One edge of the ribbon; a child of its own unless set.</summary>
    public Transform? Start
    {
        get => start.OrNull();
        set => start = value;
    }

    /// <summary>The other edge.</summary>
    public Transform? End
    {
        get => end.OrNull();
        set => end = value;
    }

    /// <summary>How long a piece of the ribbon lasts, in seconds of game time.</summary>
    [field: Serialized] public float Seconds { get; set; } = 0.4f;

    /// <summary>The authored width: how far apart the two points lie when they are the ribbon's own.</summary>
    [field: Serialized] public float Width { get; set; } = 1f;

    [field: Serialized] public Color Color { get; set; } = Color.White;
    public override Bounds Bounds => throw new NotImplementedException();

    /// <summary>Makes the two points where none are set.</summary>
    public void Initialize() => throw new NotImplementedException();

    /// <summary>Begins a new ribbon and forgets the old one.</summary>
    public void Activate() => throw new NotImplementedException();

    /// <summary>Takes the ribbon away at once.</summary>
    public void Deactivate() => throw new NotImplementedException();

    /// <summary>Lets the ribbon fade where it is, over so many seconds of game time.</summary>
    public void StopSmoothly(float seconds) => throw new NotImplementedException();
}
