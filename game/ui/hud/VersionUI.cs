/*
 * Writes the version name and short revision identifier once at the start; without a revision, the
 * brackets stay empty.
 */
using Engine;
using Version = QuenbyCore.Versioning.Version;

public sealed class VersionUI : Component
{
    public TextElement? versionText;

    protected override void OnStart()
    {
        if (versionText.Exists()) versionText.Text = $"v{Version.VersionName} [{Version.RepositoryRevision?.Revision?.ShortIdentifier}]";
    }
}
