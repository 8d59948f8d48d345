using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// What the game's buttons and sticks on the touch screen share: where they stand, clear of notches and on the other side for who wants
/// that, what they are made of, and who hears that they were built.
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

    /// <summary>The other column, in the same row.</summary>
    public static ScreenAnchor Mirror(ScreenAnchor anchor) => (ScreenAnchor)((2 - (int)anchor / 3) * 3 + (int)anchor % 3);

    /// <summary>From where it was set up.</summary>
    public void Begin() => baseOffset = control.Offset;

    public void Use(Vector2 offset)
    {
        baseOffset = isMirrored ? offset with { x = -offset.x } : offset;
        Apply();
    }

    public void Apply() => control.Offset = TouchControl.SafeAreaOffset(baseOffset, control.OffsetUnit, control.Anchor);

    /// <summary>False when it stands on that side already.</summary>
    public bool Mirror(bool mirror)
    {
        if (mirror == isMirrored) return false;
        isMirrored = mirror;
        baseOffset.x = -baseOffset.x;
        control.Anchor = Mirror(control.Anchor);
        Apply();
        return true;
    }

    /// <summary>Its pictures are there.</summary>
    public void Show(ITouchControlNonAlloc shown, params TouchSprite[] sprites)
    {
        (Animator, Sprites) = (control.Get<TouchControlAnimator>(), sprites);
        control.Transform.LocalScale = Vector3.One;
        InputManager.RegisterTouchControl(shown);
        created.Invoke();
    }

    /// <summary>The pictures are kept for the next time; whoever holds the control lets go.</summary>
    public void Hide()
    {
        if (control.CurrentTouch is not { } touch) return;
        control.Transform.LocalScale = Vector3.One;
        control.TouchEnded(touch);
        control.SubmitControlState(0, 0f);
    }
}
