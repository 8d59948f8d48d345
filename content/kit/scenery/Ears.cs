using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Positions the audio listener near the hero, slightly towards the camera, so that near sounds aren't heard in one ear only. If the camera
/// shows another location, the listener moves there.
/// </summary>
public sealed class Ears : Component
{
    /// <summary>Distance in metres between the hero and the listener in front of him.</summary>
    internal const float Before = 2.5f;

    /// <summary>Speed of the listener in metres per second, which is higher than the hero's maximum speed.</summary>
    private const float Speed = 40f;

    public Camera eye = null!;

    /// <summary>
    /// Offset of the listener from the hero. Stored instead of the position, so that the listener follows immediately when he is
    /// teleported.
    /// </summary>
    private Vector3 away;

    protected override void OnAfterFrame()
    {
        var view = eye.Transform;
        var heard = view.Position + view.Forward * Views.Distance;
        if (PlayerManager.PlayerExists)
        {
            var hero = PlayerManager.Position;
            away = Vector3Utility.MoveTowards(away, Shows(hero) ? default : heard - hero, Speed, Time.Delta);
            heard = hero + away;
        }

        Transform.Position = heard - view.Forward * Before;
    }

    private bool Shows(Vector3 place)
    {
        var seen = eye.Transform.InverseTransformPoint(place);
        return MathF.Abs(seen.y) < eye.OrthographicSize && MathF.Abs(seen.x) < eye.OrthographicSize * eye.Aspect;
    }
}
