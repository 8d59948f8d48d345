using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>A button of the game on the touch screen.</summary>
public sealed class TouchButtonControlNonAlloc : TouchButtonControl, ITouchControlNonAlloc
{
    public TouchControlType type;

    /// <summary>Drives this where lower and right button change places.</summary>
    public DeviceControl OrientalTarget;

    public bool canBeMirrored = true;
    public bool useTabletOffset;
    public Vector2 tabletOffset;
    public bool useTabletSize;
    public Vector2 tabletSize;

    private readonly SafeAction onControlCreated = new();
    private TouchPlacement placement = null!;
    private DeviceControl westernTarget;

    public event Action OnControlCreated
    {
        add => onControlCreated.Subscribe(value);
        remove => onControlCreated.Unsubscribe(value);
    }

    public TouchControlType ControlType => type;
    public TouchControlAnimator? Animator { get; private set; }
    public IReadOnlyList<TouchSprite> TouchSprites { get; private set; } = [];
    public TouchControl Control => this;
    public Vector2 ControlOffset => Offset;

    public override void CreateControl()
    {
        if (MobileManager.IsTablet)
        {
            if (useTabletOffset) placement.Use(tabletOffset);
            if (useTabletSize) Button.Size = tabletSize;
        }

        Target = InputManager.BindingStyle == BindingStyle.Oriental ? OrientalTarget : westernTarget;
        if (canBeMirrored)
        {
            placement.Mirror(SaveManager.Configuration.MirrorControls);
            SaveManager.Configuration.MirrorControls.OnValueChanged -= Mirror;
            SaveManager.Configuration.MirrorControls.OnValueChanged += Mirror;
        }

        placement.Apply();
        Button.Build("Button", Transform);
        Animator = Get<TouchControlAnimator>();
        TouchSprites = [Button];
        Transform.LocalScale = Vector3.One;
        InputManager.RegisterTouchControl(this);
        onControlCreated.Invoke();
    }

    /// <summary>The pictures are kept for the next time; whoever holds the button lets go.</summary>
    public override void DestroyControl()
    {
        if (CurrentTouch is not { } touch) return;
        Transform.LocalScale = Vector3.One;
        TouchEnded(touch);
        SubmitControlState(0, 0f);
    }

    public override void TouchBegan(Touch touch)
    {
        base.TouchBegan(touch);
        if (CurrentTouch?.Id == touch.Id) Animator.OrNull()?.StartAnimating(TouchControlAnimationType.ButtonPressed, loop: false);
    }

    protected override void OnCreated()
    {
        placement = new TouchPlacement(this);
        westernTarget = Target;
        InputManager.DeviceOrientationChanged += HandleOrientation;
    }

    private void HandleOrientation(ScreenOrientation orientation) => placement.Apply();

    private void Mirror(bool mirror)
    {
        if (placement.Mirror(mirror)) ConfigureControl();
    }
}
