using System.Collections.Generic;
using Engine;

public static class Mockups
{
    private static readonly List<IMockup> Found = [];

    static Mockups() => CleanStart.Register(Found.Clear);

    /// <summary>Tells whatever on an object can be switched.</summary>
    public static void SwitchMockups(this SceneObject? target, bool isOn)
    {
        if (!target.Exists()) return;
        // Whoever is switched may switch others.
        var first = Found.Count;
        target.GetAll(Found);
        var end = Found.Count;
        for (var i = first; i < end; i++)
        {
            if (isOn) Found[i].Activate();
            else Found[i].Deactivate();
        }

        Found.RemoveRange(first, end - first);
    }
}
