using Engine;

/// <summary>Sets the height above which the material of a lift shaft is cut off.</summary>
public sealed class ElevatorDiscardSetter : Component
{
    /// <summary>Object that marks a height: the material isn't drawn below it. Defaults to this component's object.</summary>
    public Transform? discardHeight;

    protected override void OnCreated() =>
        GetInChildren<Renderer>(includeInactive: true)?.Material?.SetFloat("_DiscardHeight",
            (discardHeight.OrNull() ?? Transform).Position.y);
}
