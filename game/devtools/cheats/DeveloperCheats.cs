using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;
using Version = QuenbyCore.Versioning.Version;

/// <summary>Detects the button sequences that activate cheats. Must be on a child object of the hero.</summary>
public sealed partial class DeveloperCheats : Component
{
    private const string Switch = "cheats";

    private static readonly byte[]
        PiperCode = [UP, UP, DOWN, DOWN, ATTACK, DODGE, USE],
        BagCode = [UP, DOWN, UP, DOWN, LEFT, RIGHT, LEFT, RIGHT, USE, ATTACK],
        OtherBagCode = [LEFT, LEFT, RIGHT, RIGHT, UP, UP, DOWN, DOWN, DODGE, ATTACK, USE];

    private readonly List<CheatCode> cheatList = [];
    private ValueStore<bool> cheatsTeleport = null!;

    public void AddCheat(ValueStore<bool> config, byte[] code) => cheatList.Add(new CheatCode(config, code));
    public void AddCheat(Action action, byte[] code) => cheatList.Add(new CheatCode(action, code));

    protected override void OnStart()
    {
        var options = SaveManager.Configuration;
        cheatsTeleport = options.CheatsTeleport;
        options.CheatItemsActive.OnValueChanged += HandleItemsChanged;
        if (AreAllowed)
        {
            AddCheat(options.CheatPiper, PiperCode);
            AddCheat(options.CheatItemsActive, BagCode);
            AddCheat(options.CheatItemsActive, OtherBagCode);
        }

        if (!PlayerManager.IsPlayer(Transform.Parent)) Object.SetActive(false);
    }

    protected override void OnFrame()
    {
        var pressed = ReadButtons();
        if (pressed != 0)
            foreach (var code in cheatList) code.CheckForUnlock(pressed);
        // In the pause menu, clicks are meant for its buttons.
        if (cheatsTeleport.Value && !TimeManager.IsPaused && Mouse.WentDown(MouseControl.LeftButton))
            Teleporter.DebugTeleportablesToMouse();
    }

    /// <summary>Whether cheats are allowed. Builds for players forbid them, unless the command line enables them.</summary>
    public static bool AreAllowed =>
        !Version.Metadata.TryGetValue(Switch, out bool isAllowed) || isAllowed || CommandLineArgumentUtility.ContainsArgument(Switch);

    private static byte ReadButtons()
    {
        var actions = InputManager.GameAction;
        return (byte)((actions.Up.WasPressed ? UP : 0) | (actions.Down.WasPressed ? DOWN : 0) | (actions.Left.WasPressed ? LEFT : 0)
            | (actions.Right.WasPressed ? RIGHT : 0) | (actions.Dodge.WasPressed ? DODGE : 0) | (actions.Attack.WasPressed ? ATTACK : 0)
            | (actions.OpenInventory.WasPressed ? OPENINVENTORY : 0) | (actions.Use.WasPressed ? USE : 0));
    }

    // An instance method, so that the event drops the handler when the component is destroyed with its level.
    private void HandleItemsChanged(bool active) => CheatItemsActiveChanged(active);
}
