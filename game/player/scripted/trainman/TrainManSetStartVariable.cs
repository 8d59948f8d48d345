using Engine;

/// <summary>Stores the wind-up man's position when the hero enters the room.</summary>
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
