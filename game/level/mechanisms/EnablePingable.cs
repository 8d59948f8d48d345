using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level switch another component on and off, for example a lever, a node or a target.</summary>
public sealed class EnablePingable : PingableStateBehaviour
{
    /// <summary>
    /// The component that is switched on and off. If its type doesn't support this, the first component on the same object that does is
    /// used instead.
    /// </summary>
    public Component? target;

    private IEnableable? enableable;

    protected override void OnReset() => target = Get<IEnableable>() as Component;

    protected override void OnCreated()
    {
        base.OnCreated();
        var searched = target.OrNull() ?? this;
        enableable = searched as IEnableable ?? searched.Get<IEnableable>();
        if (enableable is null) this.Error("Missing enableable on {0}", searched.Name);
        else target = enableable as Component;
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (enableable is not null)
            enableable.IsActive = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !enableable.IsActive;
    }

    public override void SetState(IReader reader)
    {
        var isActive = reader.ReadBoolean();
        if (enableable is not null) enableable.IsActive = isActive;
    }

    public override void GetState(IWriter writer) => writer.Write(enableable?.IsActive == true);
}
