using Engine;

namespace Quenby.Launcher;

/// <summary>An arrow button next to the news, for mouse and touch input.</summary>
public sealed class SideButton : Button
{
    [Serialized] internal InputNavigation _navigation;

    /// <summary>
    /// Does nothing, because <see cref="Navigation"/> already handles keyboard and gamepad input. Otherwise, the arrow clicked last would
    /// also react to the confirm button.
    /// </summary>
    public override void OnSubmit(InterfaceEvent data)
    {
    }

    protected override void OnStart() => Clicked += () => Navigation.NavigateNews(_navigation);
}
