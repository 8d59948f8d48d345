using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends signals at regular intervals of game time while playing.</summary>
public class PingableTimer : PingableStateBehaviour
{
    private const float MIN_DELAY = 0.001f;

    public BehaviourTriggerCollection targets = new("Tick");
    public bool transmit = true;

    /// <summary>Seconds between two signals.</summary>
    public float delay = 1f;

    protected PlayControls playState = PlayControls.Stop;

    /// <summary>
    /// While the timer is paused, the time of its last signal relative to the start of the pause, in seconds. Never positive.
    /// </summary>
    private float pauseOffset;

    private float lastTime;
    private bool wasInvoked;

    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnCreated()
    {
        base.OnCreated();
        SetDelay(delay);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnFrame()
    {
        if (playState != PlayControls.Play) return;
        var ticks = (int)MathF.Floor((Time.Now - lastTime + TriggerManager.Rounding) / delay);
        lastTime += delay * ticks;
        // Signals that are due while transmit is off are skipped.
        if (!transmit) return;
        for (; ticks > 0; ticks--)
        {
            wasInvoked = true;
            targets.Invoke(this, true, 0f);
            Tick();
        }
    }

    public virtual void Tick()
    {
    }

    public virtual void SetPlayState(PlayControls newState)
    {
        if (newState == playState) return;
        if (newState == PlayControls.Pause) pauseOffset = lastTime - Time.Now;
        else if (newState == PlayControls.Stop) pauseOffset = 0f;
        // After a pause, the timer continues the interrupted interval. After a stop, it starts a new one.
        else lastTime = Time.Now + (playState == PlayControls.Pause ? pauseOffset : 0f);
        playState = newState;
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                transmit = !transmit;
                break;
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                break;
            case PingParameterType.PlayControls:
                SetPlayState(parameter.playControlsParameter);
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    protected void SetDelay(float seconds) => delay = MathF.Max(seconds, MIN_DELAY);

    public override void Propagate() => targets.Propagate(this, wasInvoked, 0f);

    public override void SetState(IReader reader)
    {
        playState = (PlayControls)reader.ReadByte();
        (wasInvoked, transmit) = reader.ReadFlags();
        pauseOffset = playState == PlayControls.Pause ? reader.ReadSingle() : 0f;
        if (playState == PlayControls.Play) lastTime = Time.Now + reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        writer.Write((byte)playState);
        writer.WriteFlags(wasInvoked, transmit);
        if (playState == PlayControls.Pause) writer.Write(pauseOffset);
        if (playState == PlayControls.Play) writer.Write(lastTime - Time.Now);
    }
}
