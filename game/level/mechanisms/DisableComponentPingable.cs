using Engine;
using QuenbyCore.Identifiable;

/// <summary>Enables and disables components and, optionally, their objects.</summary>
public sealed class DisableComponentPingable : StatelessPingable
{
    public Component?[] components = [];
    public bool alsoDisableSceneObject;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        foreach (var component in components)
        {
            if (!component.Exists()) continue;
            component.Enabled = parameter.boolParameter;
            if (alsoDisableSceneObject) component.Object.SetActive(parameter.boolParameter);
        }
    }
}
