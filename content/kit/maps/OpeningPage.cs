using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>The double page opens around its fold as the map comes, and closes behind the knight, who dives into the place. What is behind
/// him folds down, and what is ahead folds up.</summary>
public sealed class OpeningPage : Component
{
    public CanvasGroup[] places = [];

    protected override void OnFrame()
    {
        var map = Get<LoadScreenMap>()!;
        var isOpen = map.map.Alpha;
        Transform.LocalScale = new Vector3(Ease(isOpen), 1f, 1f);
        if (map.State == LoadScreenMap.MapState.FadingOut && map.playerIndicator.Exists())
            map.playerIndicator.Transform.LocalScale = new Vector3(isOpen, isOpen, 1f);
        foreach (var place in places) place.Transform.LocalScale = new Vector3(1f, Ease(place.Alpha), 1f);
    }

    /// <summary>Stiff card moves at once, and settles.</summary>
    private static float Ease(float t) => 1f - MathF.Pow(1f - t, 3f);
}
