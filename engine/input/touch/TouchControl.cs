namespace Engine;

/// <summary>
/// A control on the screen that drives the touch device while a finger holds it. Its object lies below a <see cref="TouchManager"/>,
/// which calls the steps below.
/// </summary>
public abstract class TouchControl : Component
{
    [Serialized] private Vector2 offset;
    [Serialized] private ScreenAnchor anchor = ScreenAnchor.BottomRight;
    [Serialized] private ScreenUnit offsetUnit;

    /// <summary>Where it stands, from its anchor.</summary>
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

    /// <summary>The finger that holds the control.</summary>
    public Touch? CurrentTouch { get; private protected set; }

    /// <summary>The control's middle in pixels from the lower left corner.</summary>
    public Vector2 ScreenPosition { get; private set; }

    internal bool IsPlaced { get; set; }
    internal bool IsBuilt { get; set; }

    /// <summary>Moves an offset so that the anchor lies inside the part of the screen that no notch hides.
    /// Offsets in pixels stay as they are.</summary>
    public static Vector2 SafeAreaOffset(Vector2 offset, ScreenUnit unit, ScreenAnchor anchor)
    {
        if (unit == ScreenUnit.Pixels) return offset;
        return offset + (PointIn(Display.SafeArea, anchor) - PointIn(new Rect(0f, 0f, Display.Width, Display.Height), anchor))
            * (100f / Display.Height);
    }

    /// <summary>Builds what the control shows.</summary>
    public abstract void CreateControl();

    /// <summary>Takes it away again; a finger that still holds it lets go.</summary>
    public virtual void DestroyControl() => LetGo();

    /// <summary>Works out its place on the present screen.</summary>
    public virtual void ConfigureControl()
    {
        var screen = new Rect(0f, 0f, Display.Width, Display.Height);
        ScreenPosition = PointIn(screen, anchor) + (offsetUnit == ScreenUnit.Pixels ? offset : offset * (Display.Height / 100f));

        // In the canvas of the controls the world counts in pixels.
        Transform.Position = ScreenPosition;
        IsPlaced = true;
    }

    /// <summary>Tells the touch device how the control stands; called before actions are read.</summary>
    public abstract void SubmitControlState(ulong updateTick, float deltaTime);

    /// <summary>A finger that nobody has taken yet; it belongs to the control once <see cref="CurrentTouch"/> is that finger.</summary>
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
        // Columns from the left, in each the rows from the top.
        int column = (int)anchor / 3, row = (int)anchor % 3;
        return new Vector2(area.x + area.width * column * 0.5f, area.y + area.height * (2 - row) * 0.5f);
    }
}
