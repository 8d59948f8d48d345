using Engine;

/// <summary>Plays a sound when combat starts.</summary>
public sealed class AudioCombat : Component
{
    public ControlledAudioSource audioSource = null!;

    protected override void OnStart() => CombatManager.CombatChanged += OnCombatChanged;

    private void OnCombatChanged(CombatChangedEventArgs change)
    {
        // Not played if loading a save has restored the combat.
        if (change.InCombat && !SceneManager.IsUnderWay && audioSource.Exists()) audioSource.Play();
    }
}
