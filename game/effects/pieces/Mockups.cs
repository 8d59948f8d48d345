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
        target.GetAll(Found);
        foreach (var mockup in Found)
        {
            if (isOn) mockup.Activate();
            else mockup.Deactivate();
        }
    }
}
