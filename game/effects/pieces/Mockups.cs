using System.Collections.Generic;
using Engine;

public static class Mockups
{
    private static readonly List<IMockup> Found = [];

    static Mockups() => CleanStart.Register(Found.Clear);

    /// <summary>Activates or deactivates all <see cref="IMockup"/> components of an object.</summary>
    public static void SwitchMockups(this SceneObject? target, bool isOn)
    {
        if (!target.Exists()) return;
        // Switching a component can call this method again. The calls share one list, so it may already contain the components of an outer
        // call.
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
