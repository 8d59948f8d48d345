using System;

namespace Engine;

/// <summary>Leaves a ribbon behind its object, which fades over game time.</summary>
public sealed class TrailRenderer : Renderer
{
    /// <summary>How long a piece of the trail lasts, in seconds of game time.</summary>
    [field: Serialized] public float Seconds { get; set; } = 1f;

    [field: Serialized] public float StartWidth { get; set; } = 0.3f;
    [field: Serialized] public float EndWidth { get; set; }
    [field: Serialized] public Color StartColor { get; set; } = Color.White;
    [field: Serialized] public Color EndColor { get; set; } = Color.White.WithAlpha(0f);

    /// <summary>The object leaves a new point after so much way.</summary>
    [field: Serialized] public float PointDistance { get; set; } = 0.1f;

    /// <summary>Whether new points are left.</summary>
    [field: Serialized] public bool Emits { get; set; } = true;

    public override Bounds Bounds => throw new NotImplementedException();

    /// <summary>Forgets the trail, as after a jump to another place.</summary>
    public void Clear() => throw new NotImplementedException();
}
