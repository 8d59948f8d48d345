using QuenbyCore.Rendering;

namespace QuenbyCore.Identifiable;

/// <summary>A renderer whose material changes are saved.</summary>
public interface IControlledRenderer
{
    IMaterial? Material { get; }
    IMaterialCollection? Materials { get; }
}
