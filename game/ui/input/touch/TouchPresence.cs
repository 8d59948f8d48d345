using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// What touch buttons and sticks have in common: a position that avoids notches and can be mirrored, the images, and the event for their
/// creation.
/// </summary>
internal sealed class TouchPresence(TouchControl control)
{
    private readonly SafeAction created = new();
    private Vector2 baseOffset;
    private bool isMirrored;

    public event Action Created
    {
        add => created.Subscribe(value);
        remove => created.Unsubscribe(value);
    }

    public TouchControlAnimator? Animator { get; private set; }
    public IReadOnlyList<TouchSprite> Sprites { get; private set; } = [];

    /// <summary>Returns the anchor on the opposite side of the screen, in the same row.</summary>
    public static ScreenAnchor Mirror(ScreenAnchor anchor) => (ScreenAnchor)((2 - (int)anchor / 3) * 3 + (int)anchor % 3);

    public void Begin() => baseOffset = control.Offset;

    public void Use(Vector2 offset)
    {
        baseOffset = isMirrored ? offset with { x = -offset.x } : offset;
        Apply();
    }

    public void Apply() => control.Offset = TouchControl.SafeAreaOffset(baseOffset, control.OffsetUnit, control.Anchor);

    /// <summary>Moves the control to the side chosen by the player. Returns false if it is already there.</summary>
    public bool Mirror(bool mirror)
    {
        if (mirror == isMirrored) return false;
        isMirrored = mirror;
        baseOffset.x = -baseOffset.x;
        control.Anchor = Mirror(control.Anchor);
        Apply();
        return true;
    }

    /// <summary>Called when the images of the control have been created.</summary>
    public void Show(ITouchControlNonAlloc shown, params TouchSprite[] sprites)
    {
        (Animator, Sprites) = (control.Get<TouchControlAnimator>(), sprites);
        control.Transform.LocalScale = Vector3.One;
        InputManager.RegisterTouchControl(shown);
        created.Invoke();
    }

    /// <summary>Ends the current touch. The images are kept for the next time.</summary>
    public void Hide()
    {
        if (control.CurrentTouch is not { } touch) return;
        control.Transform.LocalScale = Vector3.One;
        control.TouchEnded(touch);
        control.SubmitControlState(0, 0f);
    }
}
