using Engine;

/// <summary>A component that is notified when a collider enters or leaves a zone on a child object.</summary>
public interface ITriggerable
{
    void TriggerEnter(Collider collider, SceneObject? trigger);
    void TriggerExit(Collider collider, SceneObject? trigger);
}
