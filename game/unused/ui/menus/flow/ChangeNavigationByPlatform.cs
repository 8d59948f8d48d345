using System;
using System.Collections.Generic;
using Engine;

/// <summary>Gives a menu item a different function on some platforms.</summary>
public sealed class ChangeNavigationByPlatform : Component
{
    /// <summary>The item's functions on different platforms. The first entry that matches the current platform is used.</summary>
    public List<PlatformNavigationData> NavigationByPlatform = [];

    protected override void OnCreated()
    {
        if (Get<NavigationMenuComponent>() is not { } item) return;
        foreach (var choice in NavigationByPlatform)
        {
            if (!choice.Platforms.IsMatch) continue;
            item.navigationType = choice.NavigationType;
            return;
        }
    }

    [Serializable]
    public struct PlatformNavigationData
    {
        public NavigationMenuComponent.Navigation NavigationType;
        public RuntimePlatformMask Platforms;
    }
}
