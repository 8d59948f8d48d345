using Engine;

/// <summary>Moves a part of the HUD up while the touch controls would cover its normal position.</summary>
public sealed class AboveTouchControls : Component
{
    /// <summary>The distance to move up, in canvas units.</summary>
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
