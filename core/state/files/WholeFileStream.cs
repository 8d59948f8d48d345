using System.IO;

namespace QuenbyCore.Persistence;

/// <summary>Writes a file in one stroke when it is closed: until then, and after a crash, the old one is there. Closed without a byte it changes nothing.</summary>
internal sealed class WholeFileStream(string path) : MemoryStream
{
    private bool isClosed;

    protected override void Dispose(bool disposing)
    {
        if (disposing && !isClosed)
        {
            isClosed = true;
            if (Length > 0)
            {
                var unfinished = path + ".part";
                File.WriteAllBytes(unfinished, ToArray());
                File.Move(unfinished, path, overwrite: true);
            }
        }

        base.Dispose(disposing);
    }
}
