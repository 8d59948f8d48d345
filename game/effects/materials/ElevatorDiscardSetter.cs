using Engine;

/// <summary>Tells a shaft's material above which height it is cut off.</summary>
public sealed class ElevatorDiscardSetter : Component
{
    /// <summary>Marks the height; its own object, unless another is set.</summary>
    public Transform? discardHeight;

    protected override void OnCreated() =>
        GetInChildren<Renderer>(includeInactive: true)?.Material?.SetFloat("_DiscardHeight",
            (discardHeight.OrNull() ?? Transform).Position.y);
}
