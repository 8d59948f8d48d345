using System;
using System.Collections;
using Engine;
using QuenbyCore.Persistence;

/// <summary>
/// Searches for the saved game when the main menu starts, and determines where the game continues. A slow disk delays the menu only for a
/// limited time.
/// </summary>
public sealed class InitSavegameMenuComponent : Component
{
    private const byte JustWon = 1;
    private const byte WonBefore = 2;

    /// <summary>Seconds after which the menu opens even without the save.</summary>
    public float timeOut = 5f;

    /// <summary>Where the game continues after the player has completed the story.</summary>
    public SceneEntryPoint gameCompleteStartEntryPoint = SceneEntryPoint.W00_L00_E04;

    /// <summary>Where the game continues if the save doesn't specify it.</summary>
    public SceneEntryPoint sceneInvalidBackup = SceneEntryPoint.W00_L00_E01;

    public WiredCalls onPreInitialize = new();
    public WiredCalls onInitialized = new();
    public bool skipLoad;
    public SaveLoaderMenuComponent saveLoaderMenuComponent = null!;
    public MainMenuBackgroundController? backgrounds;

    /// <summary>Explains why the saved game can't be continued. Inactive if there is no problem.</summary>
    public StaticTextLocalizer? trouble;

    public Localization LOCALIZATION_damaged, LOCALIZATION_tooNew, LOCALIZATION_held, LOCALIZATION_openElsewhere;

    /// <summary>Inactive while another running instance of the game uses the save.</summary>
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

        // Until the disk has been checked, starting a new game requires a confirmation.
        NewGameMenuComponent.HasSaveGame = true;
        initTime = Time.Now;
        StartRoutine(Check());
    }

    protected override void OnStart() => Initialize();

    protected override void OnFrame()
    {
        TellTrouble();
        if (initTime is not { } since) return;
        // Repeated in every frame, because the indicator is hidden when the screen fades in.
        PersistentUIManager.LoadingIndicator?.DoFade(LoadingIndicator.Fade.ToOpaque);
        // After the time limit, the menu opens without the save. If the save is found later, it is still used.
        if (Time.Now > since + timeOut || SaveManager.Instance.Trouble == SaveTrouble.OpenElsewhere) InvokeInitialized();
    }

    private IEnumerator Check()
    {
        // If a game is still in memory, this call returns it without reading the disk, because the save on the disk is older.
        var reading = SaveManager.Instance.ReadFromDisk(SaveData.AUTOSAVE_IDENTIFIER);
        while (!reading.IsCompleted) yield return null;
        if (reading.Result)
        {
            ApplySave();
        }
        else
        {
            // An unreadable save can't be continued, but a new game must still ask before it overwrites the save.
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
        if (hasJustWon)
        {
            VariableManager.Set(Variable.PhoneDefeatState, WonBefore);
            // The load screen and the level load the saved variables again.
            SaveManager.OnGlobalLoad += RememberVictory;
        }

        if (hasJustWon || SceneManager.QueuedEntryPoint is null)
        {
            saveLoaderMenuComponent.loadMode = SaveLoaderMenuComponent.LoadMode.EntryPoint;
            saveLoaderMenuComponent.ShouldSave = true;
            SaveManager.Instance.IsRestartCacheDirty = true;
            SceneManager.QueuedEntryPoint = hasJustWon ? gameCompleteStartEntryPoint : sceneInvalidBackup;
        }

        saveLoaderMenuComponent.Initialize();
    }

    private static void RememberVictory()
    {
        if (VariableManager.Get(Variable.PhoneDefeatState) == JustWon) VariableManager.Set(Variable.PhoneDefeatState, WonBefore);
        if (PlayerManager.PlayerExists) SaveManager.OnGlobalLoad -= RememberVictory;
    }

    /// <summary>Opens the menu, even if the save or the background couldn't be loaded.</summary>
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
            this.Warning("The background of the main menu can't be loaded: {0}", error.Message);
        }

        if (isFirst && this.Exists()) onInitialized.Invoke();
    }
}
