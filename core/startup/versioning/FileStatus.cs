namespace QuenbyCore.Versioning;

/// <summary>The state of a file compared to its revision.</summary>
public enum FileStatus
{
    Unknown = 0,
    Modified = 1,
    Added = 2,
    Deleted = 3,
    Renamed = 4,
    Copied = 5,
    Untracked = 6,
}
