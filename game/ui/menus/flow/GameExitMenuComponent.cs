using Engine;

/// <summary>Leaves the game, behind a closing curtain if there is one.</summary>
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
