using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Writes every ping into the log.</summary>
public sealed class DebugPingable : PingableStateBehaviour
{
    /// <summary>Its object's name unless another one is set.</summary>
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
