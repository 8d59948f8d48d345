using Engine;

/// <summary>Sets the height above which the material of a lift shaft is cut off.</summary>
public sealed class ElevatorDiscardSetter : Component
{
    /// <summary>An object at the height above which the material is cut off. Defaults to this one.</summary>
    public Transform? discardHeight;

    protected override void OnCreated() =>
        GetInChildren<Renderer>(includeInactive: true)?.Material?.SetFloat("_DiscardHeight",
            (discardHeight.OrNull() ?? Transform).Position.y);
}
