using System.Collections.Generic;
using System.Linq;
using Engine;

/// <summary>Begins a new game; over an old one only after a question.</summary>
public sealed class NewGameMenuComponent : MenuComponent
{
    public BehaviourTriggerCollection OnClickHasSaveGame = new("On Click Has Save Game");
    public BehaviourTriggerCollection OnClickNoSaveGame = new("On Click No Save Game");
    public SceneLoaderPingable sceneLoader = null!;

    private bool clicked;

    static NewGameMenuComponent() => CleanStart.Register(static () => HasSaveGame = false);

    /// <summary>There is a save that a new game would write over, or nobody knows yet.</summary>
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
