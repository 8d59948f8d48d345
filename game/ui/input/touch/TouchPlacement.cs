using Engine;

/// <summary>Where a touch control stands: clear of notches, and on the other side for who wants that.</summary>
internal sealed class TouchPlacement(TouchControl control)
{
    private Vector2 baseOffset = control.Offset;
    private bool isMirrored;

    /// <summary>The other column, in the same row.</summary>
    public static ScreenAnchor Mirror(ScreenAnchor anchor) => (ScreenAnchor)((2 - (int)anchor / 3) * 3 + (int)anchor % 3);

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
}
