using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO;
using System.Text;

namespace QuenbyCore.Persistence;

/// <summary>Describes a save game, so that it can be listed without being loaded.</summary>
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

    public SaveDataHeader(string identifier, SaveDataHeader header)
        : this(identifier, header.Name!, header.GameName!, header.User!, header.Version, header.Description!, header.TimeCreated)
    {
    }

    public string? Identifier { get; set; }
    public string? Name { get; set; }
    public string? GameName { get; set; }
    public string? User { get; set; }

    /// <summary>The save's format version, which determines how it is upgraded.</summary>
    public int Version { get; set; }

    public string? Description { get; set; }

    /// <summary>In local time.</summary>
    public DateTime TimeCreated { get; set; }

    /// <summary>Writes the header at the stream's position and leaves the stream open.</summary>
    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, Strict, leaveOpen: true);
        Write(writer);
    }

    /// <exception cref="ArgumentException">A text is null or not valid Unicode.</exception>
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

    /// <summary>Reads a header. Returns false if the data isn't a complete header; the reader's position is undefined then.</summary>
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

    // Throws for invalid characters, so that a damaged text isn't read as another one.
    private static UTF8Encoding Strict => new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
}
