namespace QuenbyCore.Platforms;

/// <summary>What the client knows of the installed game.</summary>
public sealed class GetAllGameInfoResponseT
{
    public string InstalledLanguage = "";
}
