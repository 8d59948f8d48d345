using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Writes all received pings to the log.</summary>
public sealed class DebugPingable : PingableStateBehaviour
{
    /// <summary>The name in the log. Defaults to the object's name.</summary>
    public string name = "";

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => this.Debug("{0}: {1}", name, parameter);
    public override void SetState(IReader reader) => this.Debug("Set State was called");
    public override void GetState(IWriter writer) => this.Debug("Get State was called");

    protected override void OnCreated()
    {
        base.OnCreated();
        if (name.Length == 0) name = Name;
    }
}
