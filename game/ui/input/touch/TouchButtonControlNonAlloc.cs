using System;
using System.Collections.Generic;
using Engine;

/// <summary>A button of the game on the touch screen.</summary>
public sealed class TouchButtonControlNonAlloc : TouchButtonControl, ITouchControlNonAlloc
{
    public TouchControlType type;

    /// <summary>
    /// The gamepad control that this button triggers in cultures where the buttons for confirming and going back are swapped.
    /// </summary>
    public DeviceControl OrientalTarget;

    public bool canBeMirrored = true;
    public bool useTabletOffset;
    public Vector2 tabletOffset;
    public bool useTabletSize;
    public Vector2 tabletSize;

    private readonly TouchPresence presence;
    private DeviceControl westernTarget;

    public TouchButtonControlNonAlloc() => presence = new TouchPresence(this);

    public event Action OnControlCreated
    {
        add => presence.Created += value;
        remove => presence.Created -= value;
    }

    public TouchControlType ControlType => type;
    public TouchControlAnimator? Animator => presence.Animator;
    public IReadOnlyList<TouchSprite> TouchSprites => presence.Sprites;
    public TouchControl Control => this;
    public Vector2 ControlOffset => Offset;

    public override void CreateControl()
    {
        if (MobileManager.IsTablet)
        {
            if (useTabletOffset) presence.Use(tabletOffset);
            if (useTabletSize) Button.Size = tabletSize;
        }

        Target = InputManager.BindingStyle == BindingStyle.Oriental ? OrientalTarget : westernTarget;
        if (canBeMirrored)
        {
            presence.Mirror(SaveManager.Configuration.MirrorControls);
            SaveManager.Configuration.MirrorControls.OnValueChanged -= Mirror;
            SaveManager.Configuration.MirrorControls.OnValueChanged += Mirror;
        }

        presence.Apply();
        Button.Build("Button", Transform);
        presence.Show(this, Button);
    }

    public override void DestroyControl() => presence.Hide();

    public override void TouchBegan(Touch touch)
    {
        base.TouchBegan(touch);
        if (CurrentTouch?.Id == touch.Id) Animator.OrNull()?.StartAnimating(TouchControlAnimationType.ButtonPressed, loop: false);
    }

    protected override void OnCreated()
    {
        presence.Begin();
        westernTarget = Target;
        InputManager.DeviceOrientationChanged += HandleOrientation;
    }

    private void HandleOrientation(ScreenOrientation orientation) => presence.Apply();

    private void Mirror(bool mirror)
    {
        if (presence.Mirror(mirror)) ConfigureControl();
    }
}
