using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// One hears what the hero hears, a little from the side of whoever watches: so near things are not all in one ear. While one is shown
/// another place, one hears that.
/// </summary>
public sealed class Ears : Component
{
    /// <summary>So far they are before him.</summary>
    internal const float Before = 2.5f;

    /// <summary>Units a second: faster than he ever is.</summary>
    private const float Speed = 40f;

    public Camera eye = null!;

    /// <summary>How far from the hero one hears. When the hero is put elsewhere, the ears are with him at once.</summary>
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
