namespace QuenbyCore;

/// <summary>Something with a switch.</summary>
public interface IEnableable
{
    bool Enabled { get; set; }
}
