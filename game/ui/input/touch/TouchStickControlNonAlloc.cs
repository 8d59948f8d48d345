using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>The stick that leads the hero on the touch screen.</summary>
public sealed class TouchStickControlNonAlloc : TouchStickControl, ITouchControlNonAlloc
{
    public bool useTabletOffset;
    public Vector2 tabletOffset;
    public bool useTabletSize;
    public Vector2 tabletKnobSize;
    public Vector2 tabletRingSize;
    public float tabletKnobRange;

    private readonly SafeAction onControlCreated = new();
    private TouchPlacement placement = null!;
    private bool isFollowing;

    public event Action OnControlCreated
    {
        add => onControlCreated.Subscribe(value);
        remove => onControlCreated.Unsubscribe(value);
    }

    public TouchControlType ControlType => TouchControlType.TouchStick;
    public TouchControlAnimator? Animator { get; private set; }
    public IReadOnlyList<TouchSprite> TouchSprites { get; private set; } = [];
    public TouchControl Control => this;
    public Vector2 ControlOffset => Offset;

    public override void CreateControl()
    {
        if (MobileManager.IsTablet)
        {
            if (useTabletOffset) placement.Use(tabletOffset);
            if (useTabletSize) (Ring.Size, Knob.Size, KnobRange) = (tabletRingSize, tabletKnobSize, tabletKnobRange);
        }

        var options = SaveManager.Configuration;
        Mirror(options.MirrorControls);
        placement.Apply();
        Ring.Build("Ring", Transform);
        Knob.Build("Stick", Transform);
        Animator = Get<TouchControlAnimator>();
        TouchSprites = [Ring, Knob];
        AllowDragging = options.DragJoystick;
        Transform.LocalScale = Vector3.One;
        InputManager.RegisterTouchControl(this);
        if (!isFollowing)
        {
            isFollowing = true;
            options.MirrorControls.OnValueChanged += Mirror;
            options.DragJoystick.OnValueChanged += AllowDrag;
            SaveManager.OnPostLoad += ResetPosition;
        }

        onControlCreated.Invoke();
    }

    /// <summary>The pictures are kept for the next time; whoever holds the stick lets go.</summary>
    public override void DestroyControl()
    {
        if (CurrentTouch is not { } touch) return;
        Transform.LocalScale = Vector3.One;
        TouchEnded(touch);
        SubmitControlState(0, 0f);
    }

    protected override void OnCreated()
    {
        placement = new TouchPlacement(this);
        InputManager.DeviceOrientationChanged += HandleOrientation;
    }

    private void HandleOrientation(ScreenOrientation orientation) => placement.Apply();
    private void AllowDrag(bool allow) => AllowDragging = allow;

    private void Mirror(bool mirror)
    {
        if (!placement.Mirror(mirror)) return;
        ActiveArea = ActiveArea with { x = mirror ? 100f - ActiveArea.width : 0f };
        ConfigureControl();
    }
}
