namespace QuenbyCore;

/// <summary>An object that can be enabled and disabled.</summary>
public interface IEnableable
{
    bool Enabled { get; set; }
}
