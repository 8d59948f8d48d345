/*
 * Creates the developer actions and binds some of them to default inputs. The constructor first
 * builds the scene shortcuts from each combination of modifier and function key, then creates the
 * named actions, and finally calls SetDefaults. The actions can be read through the properties,
 * while the scene shortcuts are in a list whose order identifies them.
 */
using System.Collections.Generic;
using Engine;

/// <summary>Shortcuts for developers.</summary>
public sealed class EditorAction : ActionSet
{
    private const int FunctionKeys = 12;

    /// <summary>
    /// The order decides the order of SceneSwitcher. The constructor reads the array once, so later
    /// changes to its elements don't alter the shortcuts.
    /// </summary>
    public readonly Key[] modifiers = [Key.Shift, Key.Control];

    public EditorAction(BindingSourceType initialInputType)
    {
        // Starts with the caller's input type instead of leaving the initial one in place.
        LastInputType = initialInputType;
        foreach (var modifier in modifiers)
            for (var number = 0; number < FunctionKeys; number++)
            {
                // The number counts from 0 but the keys from 1, so the name adds 1: number 2
                // belongs to F3.
                var action = CreateAction($"CHEAT_SCENE_BTN_{modifier}_F{number + 1}");
                // Relies on F1 to F12 having consecutive values in Key. Number 0 gives F1 and
                // number 11 gives F12.
                action.AddDefault(new KeyBinding(Key.F1 + number, modifier));
                // The index is 12 * the modifier's position + number, so Shift with F3 is at 2 and
                // Control with F3 at 14. Reordering the loops would change which entry a shortcut
                // has.
                SceneSwitcher.Add(action);
            }

        QuickSave = CreateAction("CHEAT_QUICKSAVE");
        QuickLoad = CreateAction("CHEAT_QUICKLOAD");
        Restart = CreateAction("CHEAT_RESTART");
        MoveCameraToTarget = CreateAction("CHEAT_MOVECAMERATOTARGET");
        ReloadScene = CreateAction("CHEAT_RELOADSCENE");
        HealPlayer = CreateAction("CHEAT_HEALPLAYER");
        SpawnTooth = CreateAction("CHEAT_SPAWNTOOTH");
        KillPlayer = CreateAction("CHEAT_KILLPLAYER");
        HurtPlayer = CreateAction("CHEAT_HURTPLAYER");
        GiveXP = CreateAction("CHEAT_GIVEXP");
        GiveItem = CreateAction("CHEAT_GIVEITEM");
        GiveAll = CreateAction("CHEAT_GIVEALL");
        GiveBatteries = CreateAction("CHEAT_GIVEBATTERIES");
        Teleport = CreateAction("CHEAT_TELEPORT");
        TeleportReady = CreateAction("CHEAT_TELEPORT_READY");
        ToggleUI = CreateAction("CHEAT_TOGGLEUI");
        ToggleMusic = CreateAction("CHEAT_TOGGLEMUSIC");
        PrintVariables = CreateAction("CHEAT_PRINTVARIABLES");
        FlushToDisk = CreateAction("CHEAT_FLUSHTODISK");
        CheatsEnabled = CreateAction("CHEATS_ENABLED");
        TurboMode = CreateAction("TURBO_MODE");
        Invincibility = CreateAction("INVINCIBILITY");
        NextLevel = CreateAction("NEXT_LEVEL");
        // Must come after all the assignments above, because it uses the properties, which are
        // null until then.
        SetDefaults();
    }

    /// <summary>Shift with F1 to F12, followed by Control with F1 to F12.</summary>
    public List<Engine.InputAction> SceneSwitcher { get; } = [];

    public Engine.InputAction QuickSave { get; }
    public Engine.InputAction QuickLoad { get; }
    public Engine.InputAction Restart { get; }
    public Engine.InputAction MoveCameraToTarget { get; }
    public Engine.InputAction ReloadScene { get; }
    public Engine.InputAction HealPlayer { get; }
    public Engine.InputAction SpawnTooth { get; }
    public Engine.InputAction KillPlayer { get; }
    public Engine.InputAction HurtPlayer { get; }
    public Engine.InputAction GiveXP { get; }
    public Engine.InputAction GiveItem { get; }
    public Engine.InputAction GiveAll { get; }
    public Engine.InputAction GiveBatteries { get; }
    public Engine.InputAction Teleport { get; }
    public Engine.InputAction TeleportReady { get; }
    public Engine.InputAction ToggleUI { get; }
    public Engine.InputAction ToggleMusic { get; }
    public Engine.InputAction PrintVariables { get; }
    public Engine.InputAction FlushToDisk { get; }
    public Engine.InputAction CheatsEnabled { get; }
    public Engine.InputAction TurboMode { get; }
    public Engine.InputAction Invincibility { get; }
    public Engine.InputAction NextLevel { get; }

    /// <summary>
    /// Not all actions get a default here: Restart, MoveCameraToTarget, ReloadScene, SpawnTooth,
    /// GiveAll, ToggleUI, ToggleMusic and CheatsEnabled are created without one. A new action needs
    /// its own line here if it should have an input from the start.
    /// </summary>
    private void SetDefaults()
    {
        TurboMode.AddDefault(DeviceControl.LeftBumper);
        NextLevel.AddDefault(DeviceControl.RightBumper);
        // F5 and F9 are bound here without a modifier. The scene shortcuts use the same keys
        // together with Shift or Control.
        QuickSave.AddDefault(Key.F5);
        QuickLoad.AddDefault(Key.F9);
        KillPlayer.AddDefault(Key.Digit1);
        HurtPlayer.AddDefault(Key.Digit2);
        HealPlayer.AddDefault(Key.Digit3);
        GiveXP.AddDefault(Key.Digit4);
        GiveItem.AddDefault(Key.Digit5);
        FlushToDisk.AddDefault(Key.Digit6);
        Teleport.AddDefault(Key.Digit0);
        // Teleport has two defaults, a key and a mouse button, because AddDefault is called twice
        // on the same action.
        Teleport.AddDefault(MouseControl.Button4);
        PrintVariables.AddDefault(Key.Digit7);
        GiveBatteries.AddDefault(Key.Digit8);
        TeleportReady.AddDefault(DeviceControl.LeftStickButton);
        Invincibility.AddDefault(DeviceControl.RightStickButton);
    }
}
