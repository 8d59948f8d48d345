using Engine;

namespace Quenby.Launcher;

/// <summary>An arrow button next to the news, for mouse and touch input.</summary>
public sealed class SideButton : Button
{
    [Serialized] internal InputNavigation _navigation;

    /// <summary>
    /// Does nothing, because <see cref="Navigation"/> handles keyboard and gamepad input. The last clicked arrow would otherwise respond as
    /// well.
    /// </summary>
    public override void OnSubmit(InterfaceEvent data)
    {
    }

    protected override void OnStart() => Clicked += () => Navigation.NavigateNews(_navigation);
}
