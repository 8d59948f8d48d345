namespace QuenbyCore.Identifiable;

/// <summary>Something that is known in its scene by a number, and saved under it.</summary>
public interface IIdentifiable
{
    short Identifier { get; set; }
}
