namespace QuenbyCore.Platforms;

/// <summary>The store client's information about the installed game.</summary>
public sealed class GetAllGameInfoResponseT
{
    public string InstalledLanguage = "";
}
