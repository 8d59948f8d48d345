using System.IO;

namespace QuenbyCore.Persistence;

public static class PersistenceUtility
{
    /// <summary>Copies what lies between the source's position and its end.</summary>
    public static void CopyStream(Stream source, Stream destination) => source.CopyTo(destination);
}
