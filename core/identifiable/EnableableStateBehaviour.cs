namespace QuenbyCore.Identifiable;

/// <summary>A saved component whose <c>Enabled</c> property switches the object it controls, not the component itself.</summary>
public abstract class EnableableStateBehaviour : StateBehaviour, IEnableable
{
    public new abstract bool Enabled { get; set; }

    public bool IsActive
    {
        get => Enabled;
        set => Enabled = value;
    }
}
