namespace QuenbyCore.Platforms;

/// <summary>The player's profile in the store.</summary>
public sealed class GetProfileResponseT
{
    public ulong? PersonaId;
    public string Persona = "";
}
