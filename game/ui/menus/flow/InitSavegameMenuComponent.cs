using System;
using System.Collections;
using Engine;
using QuenbyCore.Persistence;

/// <summary>Looks for the saved game while the main menu begins, and tells where it goes on. Nobody
/// waits for a slow disk for long.</summary>
public sealed class InitSavegameMenuComponent : Component
{
    private const byte JustWon = 1;
    private const byte WonBefore = 2;

    /// <summary>After so many seconds the menu opens all the same.</summary>
    public float timeOut = 5f;

    /// <summary>Where the game goes on right after its end.</summary>
    public SceneEntryPoint gameCompleteStartEntryPoint = SceneEntryPoint.W00_L00_E04;

    /// <summary>Where it goes on when the save does not say.</summary>
    public SceneEntryPoint sceneInvalidBackup = SceneEntryPoint.W00_L00_E01;

    public WiredCalls onPreInitialize = new();
    public WiredCalls onInitialized = new();
    public bool skipLoad;
    public SaveLoaderMenuComponent saveLoaderMenuComponent = null!;
    public MainMenuBackgroundController? backgrounds;

    /// <summary>Tells what keeps the player from his save. It sleeps while nothing does.</summary>
    public StaticTextLocalizer? trouble;

    public Localization LOCALIZATION_damaged, LOCALIZATION_tooNew, LOCALIZATION_held, LOCALIZATION_openElsewhere;

    /// <summary>Sleeps while another running copy of the game uses the save.</summary>
    public NewGameMenuComponent? newGame;

    private bool isChecking;
    private float? initTime;

    public void Initialize()
    {
        if (isChecking) return;
        isChecking = true;
        onPreInitialize.Invoke();
        if (skipLoad)
        {
            InvokeInitialized();
            return;
        }

        // Until the disk has said no, New game has to ask before it begins.
        NewGameMenuComponent.HasSaveGame = true;
        initTime = Time.Now;
        StartRoutine(Check());
    }

    protected override void OnStart() => Initialize();

    protected override void OnFrame()
    {
        TellTrouble();
        if (initTime is not { } since) return;
        // Again and again, since the picture that comes back hides the mark.
        PersistentUIManager.LoadingIndicator?.DoFade(LoadingIndicator.Fade.ToOpaque);
        // What arrives later is still taken.
        if (Time.Now > since + timeOut || SaveManager.Instance.Trouble == SaveTrouble.OpenElsewhere) InvokeInitialized();
    }

    private IEnumerator Check()
    {
        // What is still in the memory is newer than the disk, and read at once.
        var reading = SaveManager.Instance.ReadFromDisk(SaveData.AUTOSAVE_IDENTIFIER);
        while (!reading.IsCompleted) yield return null;
        if (reading.Result)
        {
            ApplySave();
        }
        else
        {
            // A save that nobody can read is one, too: no way on, and New game asks before it writes over it.
            NewGameMenuComponent.HasSaveGame = SaveManager.Instance.Trouble != SaveTrouble.None;
        }

        InvokeInitialized();
    }

    private void TellTrouble()
    {
        if (!trouble.Exists()) return;
        var reason = SaveManager.Instance.Trouble switch
        {
            SaveTrouble.Damaged => LOCALIZATION_damaged,
            SaveTrouble.TooNew => LOCALIZATION_tooNew,
            SaveTrouble.Held => LOCALIZATION_held,
            SaveTrouble.OpenElsewhere => LOCALIZATION_openElsewhere,
            _ => default,
        };
        trouble.Object.SetActive(!reason.IsNullOrEmpty);
        if (!reason.IsNullOrEmpty) trouble.Show(reason);
        if (newGame.Exists()) newGame.Object.SetActive(SaveManager.Instance.Trouble != SaveTrouble.OpenElsewhere);
    }

    private void ApplySave()
    {
        SaveManager.Instance.LoadGlobal();
        var hasJustWon = VariableManager.Get(Variable.PhoneDefeatState) == JustWon;
        if (hasJustWon) VariableManager.Set(Variable.PhoneDefeatState, WonBefore);
        if (hasJustWon || SceneManager.QueuedEntryPoint is null)
        {
            saveLoaderMenuComponent.loadMode = SaveLoaderMenuComponent.LoadMode.EntryPoint;
            saveLoaderMenuComponent.ShouldSave = true;
            SaveManager.Instance.IsRestartCacheDirty = true;
            SceneManager.QueuedEntryPoint = hasJustWon ? gameCompleteStartEntryPoint : sceneInvalidBackup;
        }

        saveLoaderMenuComponent.Initialize();
    }

    /// <summary>The menu opens, whatever has become of the save and of the picture behind it.</summary>
    private async void InvokeInitialized()
    {
        var isFirst = initTime is not null || skipLoad;
        initTime = null;
        if (PersistentUIManager.HasInstance) PersistentUIManager.LoadingIndicator?.DoFade(LoadingIndicator.Fade.ToTransparent);
        try
        {
            if (backgrounds.Exists()) await backgrounds.SetBackground();
        }
        catch (Exception error)
        {
            this.Warning("The main menu goes without its background: {0}", error.Message);
        }

        if (isFirst && this.Exists()) onInitialized.Invoke();
    }
}
