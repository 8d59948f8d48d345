using System;

namespace Engine;

/// <summary>Input by the names that test scenes use, beside all action sets.</summary>
public static class InputAxes
{
    /// <summary>"Horizontal", "Vertical" (-1 to 1) or "Mouse ScrollWheel".</summary>
    public static float Get(string name) => throw new NotImplementedException();
}
