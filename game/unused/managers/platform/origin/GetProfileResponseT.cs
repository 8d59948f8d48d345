namespace QuenbyCore.Platforms;

/// <summary>Who plays.</summary>
public sealed class GetProfileResponseT
{
    public ulong? PersonaId;
    public string Persona = "";
}
