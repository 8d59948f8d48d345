using Engine;

namespace Quenby.Launcher;

/// <summary>An arrow beside the news, for those who point.</summary>
public sealed class SideButton : Button
{
    [Serialized] internal InputNavigation _navigation;

    /// <summary>Keys and buttons have the launcher's own navigation: the arrow that was clicked last must not answer them, too.</summary>
    public override void OnSubmit(InterfaceEvent data)
    {
    }

    protected override void OnStart() => Clicked += () => Navigation.NavigateNews(_navigation);
}
