using System;
using System.Collections.Generic;
using Engine;

/// <summary>Gives an item another task on some systems.</summary>
public sealed class ChangeNavigationByPlatform : Component
{
    /// <summary>The first one that matches counts.</summary>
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
