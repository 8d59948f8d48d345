using Engine;

/// <summary>Raises a part of the display while the player uses the touch controls, which would cover its usual place.</summary>
public sealed class AboveTouchControls : Component
{
    /// <summary>In units of the canvas.</summary>
    public float height;

    protected override void OnStart()
    {
        InputManager.BindingSourceTypeChanged += Place;
        Place(InputManager.LastBindingSourceType);
    }

    protected override void OnDestroyed() => InputManager.BindingSourceTypeChanged -= Place;

    private void Place(BindingSourceType type) =>
        ((RectTransform)Transform).AnchoredPosition = new Vector2(0f, type == BindingSourceType.Touch ? height : 0f);
}
