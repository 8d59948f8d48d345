using System;
using System.Numerics;
using Engine;
using QuenbyCore.Persistence;

public sealed partial class DeveloperCheats
{
    public const byte UP = 1, DOWN = 2, LEFT = 4, RIGHT = 8, DODGE = 16, ATTACK = 32, OPENINVENTORY = 64, USE = 128;

    /// <summary>A sequence of buttons that activates a cheat, without a time limit.</summary>
    public sealed class CheatCode
    {
        private readonly byte[] code;
        private readonly ValueStore<bool>? config;
        private readonly Action? action;
        private int unlockIndex;

        public CheatCode(ValueStore<bool> config, byte[] code) => (this.config, this.code) = (config, code);
        public CheatCode(Action action, byte[] code) => (this.action, this.code) = (action, code);

        public static bool IsDown(byte step, byte pressed) => BitOperations.IsPow2(step) && (pressed & step) != 0;

        /// <summary>
        /// Receives the buttons pressed in this frame. A wrong button resets the sequence, and doesn't count as the first button of a new
        /// one.
        /// </summary>
        public void CheckForUnlock(byte pressed)
        {
            if (pressed == 0) return;
            unlockIndex = IsDown(code[unlockIndex], pressed) ? unlockIndex + 1 : 0;
            if (unlockIndex < code.Length) return;
            unlockIndex = 0;
            config?.Value = !config.Value;
            action?.Invoke();
            AnalyticsManager.SendEvent(Analytic.CheatsActivated);
            PlayerManager.PlayerAppearance?.glow.OrNull()?.Glow();
            InputManager.Vibrate(Vibration.CreateVibration(), 1f, PlayDirection.Forward);
        }
    }
}
