using Engine;

/// <summary>Shows the button that leads from the title to the menu.</summary>
public sealed class IntroButtonUI : Component
{
    public Transform buttonHintHolder = null!;

    private SceneObject? buttonHint;

    public void SetButtonHint()
    {
        var source = InputManager.LastBindingSourceType;
        var action = source == BindingSourceType.Touch ? InputManager.MenuAction.Up : InputManager.MenuAction.Select;
        // The icons are pooled, so the previous icon is released before a new one is requested.
        if (buttonHint.Exists()) PoolManager.Free(buttonHint);
        buttonHint = ButtonHintUtility.GetButtonHint(action, source, ButtonHintUtility.PlaceHolderStrategy.PlaceHolder);
        buttonHint?.Transform.SetParent(buttonHintHolder, keepWorldPlacement: false);
    }

    protected override void OnStart()
    {
        InputManager.BindingSourceTypeChanged += HandleBindingSourceType;
        SetButtonHint();
    }

    private void HandleBindingSourceType(BindingSourceType type) => SetButtonHint();
}
