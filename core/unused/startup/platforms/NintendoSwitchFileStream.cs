using System.IO;

namespace QuenbyCore.Platforms.NintendoSwitch;

/// <summary>A file in the console's storage. Writing fails, because this build lacks the console's services.</summary>
public sealed class NintendoSwitchFileStream : PlatformFileStream
{
    public NintendoSwitchFileStream(string fileName, FileAccess fileAccess) : base(fileName, fileAccess)
    {
        Require(fileAccess);
        if (fileAccess == FileAccess.Read && !NintendoSwitchManager.FileExists(fileName))
            throw new FileNotFoundException($"The file was not found at {NintendoSwitchManager.GetMountedPath(fileName)}");
    }

    protected override byte[] ReadAll() => [];
    protected override void WriteAll(byte[] bytes) => NintendoSwitchManager.SetExitNotificationIntervalActive(false);
}
