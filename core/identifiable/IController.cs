namespace QuenbyCore.Identifiable;

/// <summary>A saved component that controls an engine object.</summary>
public interface IController
{
    /// <summary>Sets the controlled object, which may be null. Returns false and changes nothing if the object has another type.</summary>
    bool SetControlledObject(object? controlledObject);

    object? ControlledObject { get; set; }
}
