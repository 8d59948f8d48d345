using System;
using System.Collections.Generic;
using Engine;

/// <summary>The stick on the touch screen that moves the hero.</summary>
public sealed class TouchStickControlNonAlloc : TouchStickControl, ITouchControlNonAlloc
{
    public bool useTabletOffset;
    public Vector2 tabletOffset;
    public bool useTabletSize;
    public Vector2 tabletKnobSize;
    public Vector2 tabletRingSize;
    public float tabletKnobRange;

    private readonly TouchPresence presence;
    private bool isFollowing;

    public TouchStickControlNonAlloc() => presence = new TouchPresence(this);

    public event Action OnControlCreated
    {
        add => presence.Created += value;
        remove => presence.Created -= value;
    }

    public TouchControlType ControlType => TouchControlType.TouchStick;
    public TouchControlAnimator? Animator => presence.Animator;
    public IReadOnlyList<TouchSprite> TouchSprites => presence.Sprites;
    public TouchControl Control => this;
    public Vector2 ControlOffset => Offset;

    public override void CreateControl()
    {
        if (MobileManager.IsTablet)
        {
            if (useTabletOffset) presence.Use(tabletOffset);
            if (useTabletSize) (Ring.Size, Knob.Size, KnobRange) = (tabletRingSize, tabletKnobSize, tabletKnobRange);
        }

        var options = SaveManager.Configuration;
        Mirror(options.MirrorControls);
        presence.Apply();
        Ring.Build("Ring", Transform);
        Knob.Build("Stick", Transform);
        AllowDragging = options.DragJoystick;
        if (!isFollowing)
        {
            isFollowing = true;
            options.MirrorControls.OnValueChanged += Mirror;
            options.DragJoystick.OnValueChanged += AllowDrag;
            SaveManager.OnPostLoad += ResetPosition;
        }

        presence.Show(this, Ring, Knob);
    }

    public override void DestroyControl() => presence.Hide();

    protected override void OnCreated()
    {
        presence.Begin();
        InputManager.DeviceOrientationChanged += HandleOrientation;
    }

    private void HandleOrientation(ScreenOrientation orientation) => presence.Apply();
    private void AllowDrag(bool allow) => AllowDragging = allow;

    private void Mirror(bool mirror)
    {
        if (!presence.Mirror(mirror)) return;
        ActiveArea = ActiveArea with { x = mirror ? 100f - ActiveArea.width : 0f };
        ConfigureControl();
    }
}
