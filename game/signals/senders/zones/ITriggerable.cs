using Engine;

/// <summary>A component that is notified when a collider enters or leaves one of the zones on its child objects.</summary>
public interface ITriggerable
{
    void TriggerEnter(Collider collider, SceneObject? trigger);
    void TriggerExit(Collider collider, SceneObject? trigger);
}
