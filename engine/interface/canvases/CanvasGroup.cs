namespace Engine;

/// <summary>Fades and switches everything on its object and below. Groups above count too.</summary>
public sealed class CanvasGroup : Component
{
    [Serialized] private float alpha = 1f;
    [Serialized] private bool interactable = true;
    [Serialized] private bool blocksPointer = true;

    /// <summary>Multiplies with the groups above.</summary>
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

    /// <summary>Controls below react only when every group above them agrees.</summary>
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

    /// <summary>Graphics below take the pointer only when every group above them agrees.</summary>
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

    /// <summary>What all groups on an object and above make of its opacity.</summary>
    internal static float AlphaOf(Transform transform)
    {
        var product = 1f;
        for (var at = transform; at is not null; at = at.Parent)
            if (at is RectTransform { Group: { } group }) product *= group.alpha;
        return product;
    }

    /// <summary>Whether all groups above agree, and no canvas above is switched off: nobody means what he cannot see.</summary>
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
