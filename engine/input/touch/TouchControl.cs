namespace Engine;

/// <summary>A control on the screen that drives the touch device while a finger holds it.</summary>
public abstract class TouchControl : Component
{
    [Serialized] private Vector2 offset;
    [Serialized] private ScreenAnchor anchor;
    [Serialized] private ScreenUnit offsetUnit;

    /// <summary>Where it stands, from its anchor.</summary>
    public Vector2 Offset
    {
        get => offset;
        set => offset = value;
    }

    public ScreenUnit OffsetUnit
    {
        get => offsetUnit;
        set => offsetUnit = value;
    }

    public ScreenAnchor Anchor
    {
        get => anchor;
        set => anchor = value;
    }

    /// <summary>Builds what the control shows.</summary>
    public virtual void CreateControl()
    {
    }

    /// <summary>Takes it away again; a finger that still holds it lets go.</summary>
    public virtual void DestroyControl()
    {
    }

    /// <summary>Works out its place for the present screen.</summary>
    public virtual void ConfigureControl()
    {
    }

    /// <summary>Tells the touch device how the control stands.</summary>
    public virtual void SubmitControlState(ulong updateTick, float deltaTime)
    {
    }

    /// <summary>A finger that nobody has taken yet; true takes it.</summary>
    public virtual bool TouchBegan(Touch touch) => false;

    public virtual void TouchMoved(Touch touch)
    {
    }

    public virtual void TouchEnded(Touch touch)
    {
    }
}
