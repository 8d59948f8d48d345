using System;
using System.IO;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Replaces a file atomically when it is closed. If nothing was written, the existing file stays unchanged.</summary>
internal sealed class WholeFileStream(string path) : MemoryStream
{
    private bool isClosed;

    protected override void Dispose(bool disposing)
    {
        if (disposing && !isClosed)
        {
            isClosed = true;
            if (Length > 0) WholeFile.Write(path, GetBuffer().AsSpan(0, (int)Length));
        }

        base.Dispose(disposing);
    }
}
