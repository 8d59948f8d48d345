namespace QuenbyCore.Identifiable;

/// <summary>A saved component that stands for one of the engine's.</summary>
public interface IController
{
    /// <summary>Takes what to control from now on, or nothing. False when it is of another kind; nothing changes then.</summary>
    bool SetControlledObject(object? controlledObject);

    object? ControlledObject { get; set; }
}
