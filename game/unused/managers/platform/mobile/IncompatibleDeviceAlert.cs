using QuenbyCore.Identifiable;

/// <summary>Would warn on devices that a list from afar names. This build has no such list.</summary>
public sealed class IncompatibleDeviceAlert : StatelessPingable
{
    public const string incompatibleDeviceKey = "incompatible_devices";

    public RaisePopupMenuPingable? popup;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
    }
}
