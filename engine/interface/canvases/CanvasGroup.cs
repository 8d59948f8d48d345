namespace Engine;

/// <summary>Controls the opacity and interactivity of its object and all children. The settings of parent groups apply as well.</summary>
public sealed class CanvasGroup : Component
{
    [Serialized] private float alpha = 1f;
    [Serialized] private bool interactable = true;
    [Serialized] private bool blocksPointer = true;

    /// <summary>The opacity. It is multiplied by the opacity of all parent groups.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value) return;
            alpha = value;
            Canvases.MarkChanged(Transform);
        }
    }

    /// <summary>Whether the controls in this group react to the player. All parent groups must allow it, too.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            Selectable.ShowStatesBelow(Transform);
        }
    }

    /// <summary>Whether the graphics in this group receive mouse and touch input. All parent groups must allow it, too.</summary>
    public bool BlocksPointer
    {
        get => blocksPointer;
        set => blocksPointer = value;
    }

    protected internal override void OnEnabled()
    {
        RectTransform.Demand(this);
        Changed(this);
    }

    protected internal override void OnDisabled() => Changed(null);

    /// <summary>Returns the combined opacity of all groups on an object and its parents.</summary>
    internal static float AlphaOf(Transform transform)
    {
        var product = 1f;
        for (var at = transform; at is not null; at = at.Parent)
            if (at is RectTransform { Group: { } group }) product *= group.alpha;
        return product;
    }

    /// <summary>
    /// Whether all groups on an object and its parents allow interaction. Also false if a parent canvas is disabled, because the player
    /// can't intend to use an invisible control.
    /// </summary>
    internal static bool AllInteractable(Transform transform)
    {
        for (var at = transform; at is not null; at = at.Parent)
            if (at is RectTransform { HidesAll: true } || at.Get<CanvasGroup>() is { Enabled: true, interactable: false }) return false;
        return true;
    }

    private void Changed(CanvasGroup? present)
    {
        if (Transform is RectTransform area) area.Group = present;
        Canvases.MarkChanged(Transform);
        if (!interactable) Selectable.ShowStatesBelow(Transform);
    }
}
