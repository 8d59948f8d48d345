using Engine;

/// <summary>Asks for confirmation before the Back button quits the game on the first page of a menu.</summary>
public sealed class AndroidBackButtonController : Component
{
    public const float SHORT_DURATION = 1.9f;
    public const float LONG_DURATION = 3.4f;

    public MenuManager menuManager = null!;
    public PopupType selector;
    public PopupMenuComponent.PopupOptions options;

    private bool startTimer;
    private float timeAcc;

    // Whether the first page has only just opened. The back button is ignored in this frame, because the press that led to this page must
    // not also quit the game.
    private bool firstFrame = true;

    public enum PopupType
    {
        POPUP = 0,

        /// <summary>Shows a short message; a second press quits the game.</summary>
        TOAST = 1,
    }

    public void DoToast(string message) => Application.ShowToast(message);
    public void DoPopup() => menuManager.DoPopup(options, HandleDecision);
    public void ExitGame() => Application.Quit();

    public void HandleDecision(bool accepted)
    {
        if (accepted) ExitGame();
    }

    protected override void OnEnabled() => firstFrame = true;

    protected override void OnFrame()
    {
        if (!menuManager.IsRootMenu)
        {
            (firstFrame, startTimer, timeAcc) = (true, false, 0f);
        }
        else if (firstFrame)
        {
            firstFrame = false;
        }
        else if (startTimer && (timeAcc += Time.Delta) > LONG_DURATION)
        {
            (startTimer, timeAcc) = (false, 0f);
        }
        else if (InputManager.MenuAction.Back.WasPressed)
        {
            Answer();
        }
    }

    private void Answer()
    {
        if (selector == PopupType.POPUP)
        {
            DoPopup();
        }
        else if (startTimer)
        {
            ExitGame();
        }
        else
        {
            DoToast("Press Back again to exit the game");
            startTimer = true;
        }
    }
}
