using Engine;

/// <summary>Quits the game. If a fader is set, it covers the screen first.</summary>
public sealed class GameExitMenuComponent : MenuComponent
{
    public CanvasGroupFader? fader;

    public override void OnButtonClick()
    {
        var isInteractable = IsInteractable;
        base.OnButtonClick();
        if (isInteractable) Exit();
    }

    public void Exit()
    {
        if (fader.Exists()) fader.FadeIn(Application.Quit);
        else Application.Quit();
    }
}
