using Engine;

/// <summary>A circular area onto which teeth fall while it is active.</summary>
public sealed class FallingTeethArea : Component
{
    public float fallRadius;

    /// <summary>
    /// Decides at random whether a tooth is aimed at the hero, and finds its landing position. Returns false if no area is active.
    /// </summary>
    /// <param name="chanceOfHittingPlayer">The chance in percent that a tooth is aimed at the hero. One tooth in 100 / chance, rounded
    /// down, is aimed at him, so 0 and all values above 50 aim every tooth.</param>
    public static bool TryAim(FallingTeethArea?[] areas, int chanceOfHittingPlayer, out Vector3 place)
    {
        var odds = chanceOfHittingPlayer <= 0 ? 0 : 100 / chanceOfHittingPlayer;
        var isMeant = (odds <= 1 || SharedRandom.Range(0, odds) == 0) && PlayerManager.PlayerExists;
        place = default;
        var chosen = isMeant ? NearestToPlayer(areas) : Any(areas);
        if (chosen is null) return false;
        place = isMeant && chosen.HoldsPlayer ? PlayerManager.Position : chosen.AnyPlace();
        return true;
    }

    private bool IsOn => !IsDestroyed && IsActiveAndEnabled;
    private float PlayerDistance => VectorUtility.SquareDistanceXZ(PlayerManager.Position, Transform.Position);
    private bool HoldsPlayer => PlayerDistance < fallRadius * fallRadius;

    private Vector3 AnyPlace()
    {
        var offset = SharedRandom.InsideUnitCircle * fallRadius;
        return Transform.Position + new Vector3(offset.x, 0f, offset.y);
    }

    /// <summary>Returns the first active area in which the hero stands, or else the nearest one.</summary>
    private static FallingTeethArea? NearestToPlayer(FallingTeethArea?[] areas)
    {
        FallingTeethArea? nearest = null;
        foreach (var area in areas)
        {
            if (area is not { IsOn: true }) continue;
            if (area.HoldsPlayer) return area;
            if (nearest is null || area.PlayerDistance < nearest.PlayerDistance) nearest = area;
        }

        return nearest;
    }

    private static FallingTeethArea? Any(FallingTeethArea?[] areas)
    {
        var on = 0;
        foreach (var area in areas)
            if (area is { IsOn: true }) on++;
        var chosen = on > 0 ? SharedRandom.Range(0, on) : -1;
        foreach (var area in areas)
            if (area is { IsOn: true } && chosen-- == 0) return area;
        return null;
    }
}
