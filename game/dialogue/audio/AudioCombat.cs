using Engine;

/// <summary>Plays a source as a fight begins.</summary>
public sealed class AudioCombat : Component
{
    public ControlledAudioSource audioSource = null!;

    protected override void OnStart() => CombatManager.CombatChanged += OnCombatChanged;

    private void OnCombatChanged(CombatChangedEventArgs change)
    {
        // A fight that a load brings back has begun before.
        if (change.InCombat && !SceneManager.IsUnderWay && audioSource.Exists()) audioSource.Play();
    }
}
