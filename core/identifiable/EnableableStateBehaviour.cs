namespace QuenbyCore.Identifiable;

/// <summary>A saved component that switches something of its own, which is not the component itself.</summary>
public abstract class EnableableStateBehaviour : StateBehaviour, IEnableable
{
    public new abstract bool Enabled { get; set; }

    public bool IsActive
    {
        get => Enabled;
        set => Enabled = value;
    }
}
