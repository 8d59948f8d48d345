using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO;
using System.Text;

namespace QuenbyCore.Persistence;

/// <summary>What a save game is, told without reading the game itself.</summary>
public sealed class SaveDataHeader
{
    public SaveDataHeader()
    {
    }

    public SaveDataHeader(string identifier, string name, string gameName, string user, int version, string description)
        : this(identifier, name, gameName, user, version, description, DateTime.UtcNow.ToLocalTime())
    {
    }

    public SaveDataHeader(string identifier, string name, string gameName, string user, int version, string description,
        DateTime timeCreated)
    {
        Identifier = identifier;
        Name = name;
        GameName = gameName;
        User = user;
        Version = version;
        Description = description;
        TimeCreated = timeCreated;
    }

    /// <summary>The same save under another identifier.</summary>
    public SaveDataHeader(string identifier, SaveDataHeader header)
        : this(identifier, header.Name!, header.GameName!, header.User!, header.Version, header.Description!, header.TimeCreated)
    {
    }

    public string? Identifier { get; set; }
    public string? Name { get; set; }
    public string? GameName { get; set; }
    public string? User { get; set; }

    /// <summary>The version of the save format, from which older saves are brought up to date.</summary>
    public int Version { get; set; }

    public string? Description { get; set; }

    /// <summary>Local time on the wall clock.</summary>
    public DateTime TimeCreated { get; set; }

    /// <summary>Writes at the stream's position and leaves the stream open.</summary>
    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, Strict, leaveOpen: true);
        Write(writer);
    }

    /// <exception cref="ArgumentException">A text is missing, or is none.</exception>
    public void Write(BinaryWriter writer)
    {
        writer.Write(Identifier!);
        writer.Write(Name!);
        writer.Write(GameName!);
        writer.Write(User!);
        writer.Write(Version);
        writer.Write(Description!);
        writer.Write(TimeCreated.Ticks);
    }

    public static bool TryRead(Stream stream, [NotNullWhen(true)] out SaveDataHeader? header)
    {
        using var reader = new BinaryReader(stream, Encoding.UTF8, leaveOpen: true);
        return TryRead(reader, out header);
    }

    /// <summary>False for anything that is no whole header; the position is then wherever that was found out.</summary>
    public static bool TryRead(BinaryReader reader, [NotNullWhen(true)] out SaveDataHeader? header)
    {
        header = null;
        try
        {
            header = new SaveDataHeader(
                reader.ReadString(), reader.ReadString(), reader.ReadString(), reader.ReadString(),
                reader.ReadInt32(), reader.ReadString(), new DateTime(reader.ReadInt64()));
            return true;
        }
        catch (Exception error) when (error is IOException or FormatException or ArgumentException)
        {
            return false;
        }
    }

    public override string ToString() =>
        string.Create(CultureInfo.CurrentCulture, $"{Identifier} - {Name} ({TimeCreated:d MMM yyyy HH:mm})");

    // Half a character must fail here, not come back as another text.
    private static UTF8Encoding Strict => new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
}
