using Engine;

/// <summary>Is told by the zones on its children who enters and leaves them.</summary>
public interface ITriggerable
{
    void TriggerEnter(Collider collider, SceneObject? trigger);
    void TriggerExit(Collider collider, SceneObject? trigger);
}
