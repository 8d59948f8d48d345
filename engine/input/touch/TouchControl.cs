namespace Engine;

/// <summary>
/// Base class of on-screen controls, which act as controls of the touch device. Must be below a <see cref="TouchManager"/>, which manages
/// them.
/// </summary>
public abstract class TouchControl : Component
{
    [Serialized] private Vector2 offset;
    [Serialized] private ScreenAnchor anchor = ScreenAnchor.BottomRight;
    [Serialized] private ScreenUnit offsetUnit;

    /// <summary>The position relative to the anchor.</summary>
    public Vector2 Offset
    {
        get => offset;
        set
        {
            offset = value;
            IsPlaced = false;
        }
    }

    public ScreenUnit OffsetUnit
    {
        get => offsetUnit;
        set
        {
            offsetUnit = value;
            IsPlaced = false;
        }
    }

    public ScreenAnchor Anchor
    {
        get => anchor;
        set
        {
            anchor = value;
            IsPlaced = false;
        }
    }

    /// <summary>The touch that currently uses the control, or null.</summary>
    public Touch? CurrentTouch { get; private protected set; }

    /// <summary>The centre of the control, in pixels from the lower left corner of the screen.</summary>
    public Vector2 ScreenPosition { get; private set; }

    internal bool IsPlaced { get; set; }
    internal bool IsBuilt { get; set; }

    /// <summary>Makes an offset relative to the screen's safe area, which has no notch. Offsets in pixels aren't changed.</summary>
    public static Vector2 SafeAreaOffset(Vector2 offset, ScreenUnit unit, ScreenAnchor anchor)
    {
        if (unit == ScreenUnit.Pixels) return offset;
        return offset + (PointIn(Display.SafeArea, anchor) - PointIn(new Rect(0f, 0f, Display.Width, Display.Height), anchor))
            * (100f / Display.Height);
    }

    /// <summary>Creates the images of the control.</summary>
    public abstract void CreateControl();

    /// <summary>Removes the control's images and ends its touch.</summary>
    public virtual void DestroyControl() => LetGo();

    /// <summary>Calculates the control's position for the current screen size.</summary>
    public virtual void ConfigureControl()
    {
        var screen = new Rect(0f, 0f, Display.Width, Display.Height);
        ScreenPosition = PointIn(screen, anchor) + (offsetUnit == ScreenUnit.Pixels ? offset : offset * (Display.Height / 100f));

        // The canvas of the touch controls is measured in pixels, so the screen position needs no conversion.
        Transform.Position = ScreenPosition;
        IsPlaced = true;
    }

    /// <summary>Sends the control's state to the touch device. Called each frame before the actions are updated.</summary>
    public abstract void SubmitControlState(ulong updateTick, float deltaTime);

    /// <summary>
    /// Called when a touch begins that nothing else uses. The control takes the touch by setting <see cref="CurrentTouch"/>.
    /// </summary>
    public abstract void TouchBegan(Touch touch);

    public virtual void TouchMoved(Touch touch) => CurrentTouch = touch;
    public virtual void TouchEnded(Touch touch) => CurrentTouch = null;

    protected internal override void OnEnabled() => TouchManager.Add(this);

    protected internal override void OnDisabled()
    {
        TouchManager.Remove(this);
        LetGo();
    }

    protected internal override void OnDestroyed()
    {
        if (IsBuilt) DestroyControl();
    }

    internal abstract void Show(bool visible);

    private protected static float Pixels(float percentOfHeight) => percentOfHeight * Display.Height / 100f;

    private protected static void Send(DeviceControl control, float value) => InputDevices.TouchDevice?.Handle(control, value);

    private void LetGo()
    {
        if (CurrentTouch is not { } touch) return;
        TouchEnded(touch);
        SubmitControlState(TouchManager.Tick, 0f);
    }

    private static Vector2 PointIn(Rect area, ScreenAnchor anchor)
    {
        // The anchors are numbered column by column from the left, each from top to bottom.
        int column = (int)anchor / 3, row = (int)anchor % 3;
        return new Vector2(area.x + area.width * column * 0.5f, area.y + area.height * (2 - row) * 0.5f);
    }
}
