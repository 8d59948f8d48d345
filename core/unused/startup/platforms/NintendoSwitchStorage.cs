using System.IO;
using QuenbyCore.Persistence;

namespace QuenbyCore.Platforms.NintendoSwitch;

/// <summary>Settings in the console's storage. Each change is written at once, because the console can end the game at any time.</summary>
public sealed class NintendoSwitchStorage(string productName, DataLocality locality) : FileSystemStorage(productName, locality)
{
    protected override bool SetStringInternal(string key, string value)
    {
        if (!base.SetStringInternal(key, value)) return false;
        Save();
        return true;
    }

    protected override Stream? GetReadStream() =>
        NintendoSwitchManager.FileExists(FileName) ? new NintendoSwitchFileStream(FileName, FileAccess.Read) : null;
    protected override Stream? GetWriteStream() => new NintendoSwitchFileStream(FileName, FileAccess.Write);
}
