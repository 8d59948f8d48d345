using System.Collections.Generic;
using System.Linq;
using Engine;

/// <summary>Starts a new game. If there is a saved game, the player is asked first.</summary>
public sealed class NewGameMenuComponent : MenuComponent
{
    public BehaviourTriggerCollection OnClickHasSaveGame = new("On Click Has Save Game");
    public BehaviourTriggerCollection OnClickNoSaveGame = new("On Click No Save Game");
    public SceneLoaderPingable sceneLoader = null!;

    private bool clicked;

    static NewGameMenuComponent() => CleanStart.Register(static () => HasSaveGame = false);

    /// <summary>Whether a new game would overwrite a save. Also true while this is unknown.</summary>
    public static bool HasSaveGame { get; set; }

    public override IEnumerable<IActivationNode> Receivers =>
        base.Receivers.Concat(OnClickHasSaveGame.Receivers).Concat(OnClickNoSaveGame.Receivers);

    public override void OnButtonClick()
    {
        var isInteractable = IsInteractable;
        base.OnButtonClick();
        if (!isInteractable) return;
        clicked = true;
        (HasSaveGame ? OnClickHasSaveGame : OnClickNoSaveGame).Invoke(this, true, 0f);
    }

    public override void OnActivate()
    {
        base.OnActivate();
        if (!HasSaveGame && sceneLoader.Exists()) sceneLoader.PreloadSceneData();
    }

    public override void Propagate()
    {
        base.Propagate();
        OnClickHasSaveGame.Propagate(this, clicked && HasSaveGame, 0f);
        OnClickNoSaveGame.Propagate(this, clicked && !HasSaveGame, 0f);
    }
}
