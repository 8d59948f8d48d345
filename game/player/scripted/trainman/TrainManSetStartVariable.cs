using Engine;

/// <summary>Stores the wind-up man's position at the time when the hero entered the room.</summary>
public sealed class TrainManSetStartVariable : Component
{
    private bool firstLoadDone;

    protected override void OnStart() => SaveManager.OnPostLoad += OnPostLoad;

    private void OnPostLoad()
    {
        if (firstLoadDone) return;
        firstLoadDone = true;
        VariableManager.Set(Variable.W02_TrainManPositionIDPrevious, VariableManager.Get(Variable.W02_TrainManPositionID));
    }
}
