using System;

namespace Engine;

/// <summary>A named deformation of a mesh: how far each vertex and its normal move at weight 100.</summary>
[Serializable]
public sealed class BlendShape
{
    [Serialized] private string name = "";
    [Serialized] private Vector3[] moves = [];
    [Serialized] private Vector3[] turns = [];

    public BlendShape()
    {
    }

    /// <param name="name">The name that animations use.</param>
    /// <param name="moves">The displacement of each vertex.</param>
    /// <param name="turns">The change of each normal, or null.</param>
    public BlendShape(string name, Vector3[] moves, Vector3[]? turns = null)
    {
        this.name = name;
        this.moves = moves;
        this.turns = turns ?? [];
    }

    public string Name => name;
    public ReadOnlySpan<Vector3> Moves => moves;
    public ReadOnlySpan<Vector3> Turns => turns;
}
