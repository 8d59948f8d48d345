using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Unfolds the map around its middle when it appears and folds it when it disappears, while the hero's icon shrinks into the destination.
/// The icons of locations fold up and down as they are shown and hidden.
/// </summary>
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

    /// <summary>Easing function for the folding: starts fast and slows down, as stiff card does.</summary>
    private static float Ease(float t) => 1f - MathF.Pow(1f - t, 3f);
}
