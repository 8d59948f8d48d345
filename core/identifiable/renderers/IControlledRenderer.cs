using QuenbyCore.Rendering;

namespace QuenbyCore.Identifiable;

/// <summary>Something drawn, whose materials can be changed and are saved.</summary>
public interface IControlledRenderer
{
    IMaterial? Material { get; }
    IMaterialCollection? Materials { get; }
}
