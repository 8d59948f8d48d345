namespace QuenbyCore.Identifiable;

/// <summary>An object that is registered in its scene, and saved, under a numeric identifier.</summary>
public interface IIdentifiable
{
    short Identifier { get; set; }
}
