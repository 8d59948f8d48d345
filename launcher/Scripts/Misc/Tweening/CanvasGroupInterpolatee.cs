using System;
using System.Collections.Generic;
using Engine;

namespace Quenby.Launcher;

/// <summary>Controls a canvas group's opacity. Can also disable its controls while it is invisible.</summary>
public sealed class CanvasGroupInterpolatee : Component, IInterpolatee
{
    [Serialized] internal CanvasGroup? canvasGroup;
    [Serialized] internal bool alphaControlsInteraction;

    /// <summary>Whether the group is visible at 0 and invisible at 1.</summary>
    [Serialized] internal bool inverseT;

    [Serialized] internal float maxAlpha = 1f;
    private List<Selectable>? selectables;

    public float T
    {
        get => Group?.Alpha ?? 0f;
        set
        {
            if (Group is not { } group) return;
            var alpha = Math.Clamp(value, 0f, 1f) * maxAlpha;
            group.Alpha = inverseT ? 1f - alpha : alpha;
            if (!alphaControlsInteraction) return;
            group.Interactable = group.BlocksPointer = value > 0f;
            if (selectables is null) GetAll(selectables = []);
            foreach (var selectable in selectables) selectable.Interactable = value > 0f;
        }
    }

    private CanvasGroup? Group => (canvasGroup ??= Get<CanvasGroup>()).OrNull();
}
