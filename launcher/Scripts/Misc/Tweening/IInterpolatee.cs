namespace Quenby.Launcher;

/// <summary>Something that an <see cref="Interpolator"/> drives between 0 and 1.</summary>
public interface IInterpolatee
{
    float T { get; set; }
}
