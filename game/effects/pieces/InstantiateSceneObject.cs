using Engine;

/// <summary>Adds a copy of a template to the scene, at the template's position.</summary>
public sealed class InstantiateSceneObject : Component
{
    public SceneObject? mySceneObject;

    protected override void OnStart()
    {
        if (mySceneObject.Exists()) mySceneObject.Copy();
    }
}
