using System;
using System.IO;
using Engine;

namespace QuenbyCore.Utility.Screenshot;

/// <summary>Lets a coroutine wait until a screenshot has been written. The file appears only when it is complete.</summary>
public sealed class ScreenshotFileResult : Wait
{
    private readonly FileInfo fileInfo;
    private bool isDone;

    public ScreenshotFileResult(string fileName)
    {
        if (fileName.IsNullOrWhiteSpace()) throw new ArgumentException("Name can not be empty", nameof(fileName));
        FileName = fileName;
        fileInfo = new FileInfo(fileName);
    }

    public string FileName { get; }

    public override bool IsOver
    {
        get
        {
            if (isDone) return true;
            fileInfo.Refresh();
            return isDone = fileInfo is { Exists: true, Length: > 0 };
        }
    }
}
