using System;
using System.Collections.Generic;
using System.Text;

namespace Engine;

/// <summary>
/// Converts the bindings of an action set to text: the format's version, then a line for each action, such as "CONTROL_PLAYER_ATTACK:
/// Device Action3, Key Control, Key Shift+F1".
/// </summary>
internal static class SavedBindings
{
    private const string Version = "bindings 1";

    public static string Write(ActionSet set)
    {
        var text = new StringBuilder(Version);
        foreach (var action in set.Actions)
        {
            text.Append('\n').Append(action.Name).Append(':');
            for (var i = 0; i < action.Bindings.Count; i++) text.Append(i == 0 ? " " : ", ").Append(Write(action.Bindings[i]));
        }

        return text.ToString();
    }

    /// <summary>
    /// Replaces the set's bindings by those in the text. Actions that aren't in the text are newer than the save and get their default
    /// bindings.
    /// </summary>
    public static bool Read(ActionSet set, string text)
    {
        var lines = text.Split('\n');
        if (lines[0].TrimEnd() != Version) return Refuse($"the first line must be \"{Version}\"");
        var found = new Dictionary<string, List<InputBinding>>();
        foreach (var line in lines.AsSpan(1))
        {
            if (string.IsNullOrWhiteSpace(line)) continue;
            var colon = line.IndexOf(':', StringComparison.Ordinal);
            if (colon < 0) return Refuse($"the line \"{line}\" has no colon after the action's name");
            var bindings = found[line[..colon]] = [];
            foreach (var part in line[(colon + 1)..].Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                if (Read(part) is not { } binding) return Refuse($"unknown control \"{part}\"");
                if (!bindings.Contains(binding)) bindings.Add(binding);
            }
        }

        foreach (var action in set.Actions)
        {
            if (found.TryGetValue(action.Name, out var bindings)) action.SetBindings(bindings);
            else action.ResetBindings();
        }

        return true;
    }

    private static string Write(InputBinding binding) => binding switch
    {
        DeviceBinding device => $"Device {device.Control}",
        UnknownDeviceBinding device => $"Unknown {device.Control}",
        MouseBinding mouse => $"Mouse {mouse.Control}",
        KeyBinding { Held: not Key.None } key => $"Key {key.Held}+{key.Key}",
        KeyBinding key => $"Key {key.Key}",
        _ => throw new ArgumentException($"A binding of the type {binding.GetType().Name} can't be saved.", nameof(binding)),
    };

    private static InputBinding? Read(string part)
    {
        var space = part.IndexOf(' ', StringComparison.Ordinal);
        if (space < 0) return null;
        var name = part[(space + 1)..];
        var plus = name.IndexOf('+', StringComparison.Ordinal);
        return part[..space] switch
        {
            "Device" when Named<DeviceControl>(name) is { } control => new DeviceBinding(control),
            "Unknown" when Named<DeviceControl>(name) is { } control => new UnknownDeviceBinding(control),
            "Mouse" when Named<MouseControl>(name) is { } control => new MouseBinding(control),
            "Key" when plus > 0 && Named<Key>(name[..plus]) is { } held && Named<Key>(name[(plus + 1)..]) is { } key =>
                new KeyBinding(key, held),
            "Key" when Named<Key>(name) is { } key => new KeyBinding(key),
            _ => null,
        };
    }

    /// <summary>Parses an enum value by its name only, because a number could result in a control that doesn't exist.</summary>
    private static T? Named<T>(string name) where T : struct, Enum =>
        Enum.TryParse<T>(name, out var value) && value.ToString() == name && !value.Equals(default(T)) ? value : null;

    private static bool Refuse(string reason)
    {
        EngineLog.Error($"The saved key bindings are invalid: {reason}. The current ones are kept.");
        return false;
    }
}
