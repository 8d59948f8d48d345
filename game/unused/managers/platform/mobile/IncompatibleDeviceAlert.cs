using QuenbyCore.Identifiable;

/// <summary>Placeholder that would warn on devices from an online list. This build has no such list.</summary>
public sealed class IncompatibleDeviceAlert : StatelessPingable
{
    public const string incompatibleDeviceKey = "incompatible_devices";

    public RaisePopupMenuPingable? popup;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
    }
}
