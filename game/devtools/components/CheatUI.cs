using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Reflection;

/// <summary>A hidden screen with a button for each cheat and for each entry point of a level.</summary>
public sealed class CheatUI : Component
{
    public Transform buttonParent = null!;

    /// <summary>Template for each cheat and entry point. The first text element shows its name.</summary>
    public Button buttonTemplate = null!;

    /// <summary>Names of the methods of <see cref="DeveloperCheats"/> on this screen.</summary>
    public List<string> developerCheatMethods = [];

    private DeveloperCheats? cheats;

    public Button CreateButton(string name, Action action)
    {
        var button = buttonTemplate.Copy(buttonParent);
        button.Name = name;
        button.Object.SetActive(true);
        button.GetInChildren<TextElement>(includeInactive: true)?.Text = name;
        button.Clicked += action;
        return button;
    }

    public void SetButtons()
    {
        SetCheatButtons();
        SetLevelButtons();
    }

    public void SetCheatButtons()
    {
        foreach (var name in developerCheatMethods) CreateButton(name, () => cheats!.InvokeVoid(name));
    }

    public void SetLevelButtons()
    {
        var entries = Enum.GetValues<SceneEntryPoint>();
        Log.DebugNoContext("There are {0} scenes.", entries.Length);
        // Skips the first two entry points: the menu and an unused one.
        foreach (var entry in entries.AsSpan(2))
            CreateButton(entry.ToString(), () => SceneManager.LoadScene(entry, SceneManager.LoadMode.UseLoadscreen, doSave: true));
    }

    public void HandleCheatsChanged(bool state) => Object.SetActive(state);

    protected override void OnStart()
    {
        HandleCheatsChanged(false);
        cheats = SceneObject.FindFirst<DeveloperCheats>();
        if (cheats is not null) SetButtons();
    }

    protected override void OnFrame()
    {
        // Without the pause menu, the buttons don't react.
        if (!TimeManager.IsPaused) HandleCheatsChanged(false);
    }
}
