using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Makes the paper mouse look at a random location each time the map is shown.</summary>
public sealed class MouseOnMap : Component
{
    private const float MostTilt = 25f;

    public Transform[] places = [];

    protected override void OnStart()
    {
        var way = places[SharedRandom.Range(0, places.Length)].Position - Transform.Position;
        var side = way.x < 0f ? -1f : 1f;
        Transform.LocalScale = new Vector3(side, 1f, 1f);
        Transform.LocalRotation = Quaternion.Euler(0f, 0f, side * Math.Clamp(way.Normalized.y * 45f, -MostTilt, MostTilt));
    }
}
