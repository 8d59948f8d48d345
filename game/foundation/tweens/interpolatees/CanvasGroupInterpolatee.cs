using System.Collections.Generic;
using Engine;

/// <summary>Lets a tween fade a group of UI elements, which can be interactive or active only while visible.</summary>
public sealed class CanvasGroupInterpolatee : Component, ITInterpolatee
{
    public CanvasGroup canvasGroup = null!;
    public bool alphaControlsInteraction;
    public Vector2 alphaRange = new(0f, 1f);
    public bool alphaControlsActivation;
    public bool inverseT;

    private List<Selectable>? selectables;
    private float t;

    public float T
    {
        get => t;
        set
        {
            t = inverseT ? 1f - value : value;
            if (canvasGroup.IsDestroyed) return;
            canvasGroup.Alpha = alphaRange.x + t * (alphaRange.y - alphaRange.x);
            // Whether the group is switched on depends on the tween's original value, even if the opacity is inverted.
            var isOn = value > 0f;
            if (alphaControlsInteraction) SetInteractable(isOn);
            if (alphaControlsActivation) canvasGroup.Object.SetActive(isOn);
        }
    }

    protected override void OnReset() => canvasGroup = Get<CanvasGroup>()!;

    private void SetInteractable(bool isOn)
    {
        canvasGroup.Interactable = canvasGroup.BlocksPointer = isOn;
        if (selectables is null) GetAll(selectables = []);
        foreach (var selectable in selectables) selectable.Interactable = isOn;
    }
}
