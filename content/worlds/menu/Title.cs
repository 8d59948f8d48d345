using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;
using Navigation = NavigationMenuComponent.Navigation;

namespace Vimbrel.Content.Menu;

/// <summary>Builds the title screen: the closed curtain with the game's name, until the player presses any button.</summary>
internal static class Title
{
    /// <param name="front">The objects in front of the stage, which are pulled away when the player presses a button.</param>
    public static LogoMenuComponent Add(MenuScreen menu, MenuPage first, PulledAway[] front)
    {
        var area = Area(menu.Manager, "Title");
        var title = area.Object.Add<LogoMenuComponent>();
        title.navigationType = Navigation.Any;
        title.onlyListenIfHighlighted = false;
        title.defaultNavigationBehaviour = false;
        title.initialWaitTime = 0.2f;
        title.activeOnCreation = true;
        title.showButtonHints = false;
        title.HighlightedTextColor = title.DeselectedTextColor = title.DisabledColor = Cream;
        title.logoInterpolator = area.Tween(0.55f, 0.55f, front);
        title.logoInterpolator.interpolationIn = new ExtendedCurve(QuenbyCore.Utility.Interpolation.QuadraticEaseIn);
        title.introText = Begin(area);
        title.onButtonClickEvents.Add(menu.Manager, nameof(MenuManager.SetActive), true);
        menu.Sounds.GiveTo(title);
        Version(area, first);
        return title;
    }

    /// <summary>Adds the prompt to start. It shows one button, but any button works.</summary>
    private static TInterpolator Begin(RectTransform area)
    {
        var place = Area(area, "Begin").At(0.5f, 0f, 600f, 80f, new Vector2(0f, 150f));
        var row = place.Object.Add<HorizontalLayoutGroup>();
        row.Stretch = false;
        row.Spacing = 16f;
        row.ChildAlignment = Alignment.Center;
        var sign = Area(place, "Sign");
        sign.Object.Add<HorizontalLayoutGroup>().Stretch = false;
        place.Object.Add<IntroButtonUI>().buttonHintHolder = sign;
        var words = Area(place, "Words").Words(48f, Cream, Alignment.Center, TextType.Header, TextStyle.Shadow);
        var text = words.Object.Add<StaticTextLocalizer>();
        (text.text, text.LOCALIZATION_localization) = (words, "UI_START");
        place.Object.Add<CardSides>().parts = [place];
        return place.Fade(0.3f, 0.15f);
    }

    /// <summary>Adds the version number, which is only visible on the menu's first page.</summary>
    private static void Version(RectTransform area, MenuPage first)
    {
        var safe = Area(area, "Corner");
        safe.Object.Add<SafeZone>();
        var words = Area(safe, "Version").At(1f, 0f, 600f, 40f, new Vector2(-24f, 100f)).Words(30f, Cream.WithAlpha(0.6f), Alignment.Right);
        words.Object.Add<VersionUI>().versionText = words;
        var fades = words.Object.Add<TInterpolatorPingable>();
        fades.interpolator = words.Fade(0.12f, 0.12f);
        fades.interpolator.t = 1f;
        new Signal(first.Container.onActivated).Then(Order.Play(fades, PlayDirection.Forward));
        new Signal(first.Container.onDeactivated).Then(Order.Play(fades, PlayDirection.Reverse));
    }
}
