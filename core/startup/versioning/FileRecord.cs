using System;
using Engine;

namespace QuenbyCore.Versioning;

/// <summary>A file that had uncommitted changes when the build was made.</summary>
[Serializable]
public sealed class FileRecord
{
    [Serialized] private string file = "";
    [Serialized] private FileStatus fileStatus;

    /// <summary>Used by deserialization.</summary>
    public FileRecord()
    {
    }

    public FileRecord(string file, FileStatus fileStatus)
    {
        this.file = file;
        this.fileStatus = fileStatus;
    }

    public string File => file;
    public FileStatus FileStatus => fileStatus;
}
