namespace Quenby.Launcher;

/// <summary>A property that an <see cref="Interpolator"/> changes between 0 and 1.</summary>
public interface IInterpolatee
{
    float T { get; set; }
}
