using System.Linq;
using Engine;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Describes the connected controllers as a short text.</summary>
public static class Controller
{
    public const string NONE = "[NONE]";

    public static string GetConnectedControllers() =>
        InputDevices.All.Count == 0 ? NONE : string.Join(' ', InputDevices.All.Select(static device => $"[{device.Name}]"));
}
