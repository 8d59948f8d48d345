using Engine;

/// <summary>A circle of ground onto which teeth fall, as long as it is switched on.</summary>
public sealed class FallingTeethArea : Component
{
    public float fallRadius;

    /// <summary>Draws whether a tooth is meant for the hero, and finds its place; false when no area is on.</summary>
    /// <param name="areas">Where teeth may fall.</param>
    /// <param name="chanceOfHittingPlayer">One tooth in 100 / chance; 0, and everything above 50, means all.</param>
    /// <param name="place">Where it lands.</param>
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

    /// <summary>The first in which he stands, else the nearest one.</summary>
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
