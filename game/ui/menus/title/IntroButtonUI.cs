using Engine;

/// <summary>Shows a button with which one can go on from the title.</summary>
public sealed class IntroButtonUI : Component
{
    public Transform buttonHintHolder = null!;

    private SceneObject? buttonHint;

    public void SetButtonHint()
    {
        var source = InputManager.LastBindingSourceType;
        var action = source == BindingSourceType.Touch ? InputManager.MenuAction.Up : InputManager.MenuAction.Select;
        // It belongs to the pool.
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
