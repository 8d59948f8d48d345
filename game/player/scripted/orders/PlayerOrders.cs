using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Carries out actions of the hero that the level's signals request. Each action starts as soon as the hero can perform it, or is refused
/// after a while. Until it starts, he finishes his current action and begins no other.
/// </summary>
public sealed class PlayerOrders : Component
{
    /// <summary>
    /// Maximum time in seconds that a requested action waits until the hero can start it. All attacks, dodges and landings end within this
    /// time.
    /// </summary>
    private const float Patience = 2f;

    private readonly List<(IPlayerOrder Order, float From, float Until)> waiting = [];

    /// <summary>The action that is moving the hero, except for walks, which <see cref="PlayerAutoMove"/> stores.</summary>
    private IPlayerOrder? present;

    private int lastDoneInFrame = -2;

    /// <summary>
    /// Whether an action is waiting to start. Also true just after an action has ended, because the level may request the next one.
    /// </summary>
    public bool IsWaiting => waiting.Count > 0 || Time.FrameCount <= lastDoneInFrame + 1;

    internal bool IsEmpty => present is null && waiting.Count == 0;

    private static bool IsCarried => PlayerManager.State.IsAny(PlayerState.Jumping | PlayerState.Sliding);

    /// <summary>Requests an action of the hero. Ignored while the same action is already running.</summary>
    public void Give(IPlayerOrder order)
    {
        if (ReferenceEquals(order, present)) return;
        for (var i = waiting.Count - 1; i >= 0; i--)
            if (ReferenceEquals(waiting[i].Order, order)) waiting.RemoveAt(i);
        waiting.Add((order, 0f, Time.Now + Patience));
        Obey();
    }

    /// <summary>
    /// Reports the end of an action. Must be called before signals are sent, because a receiver may request the next action.
    /// </summary>
    public void Done(IPlayerOrder order)
    {
        if (!ReferenceEquals(order, present)) return;
        present = null;
        lastDoneInFrame = Time.FrameCount;
    }

    protected override void OnPhysicsStep()
    {
        // Discarded when the hero dies, because loading the save restores the requested actions.
        if (PlayerManager.InState(PlayerState.Dying)) Forget();
        if (present is { } broken && !IsCarried)
        {
            present = null;
            Refuse(broken);
        }

        Obey();
    }

    private void Obey()
    {
        while (waiting.Count > 0)
        {
            var (order, from, until) = waiting[0];
            var isLate = Time.Now > until;
            if (!isLate && !order.CanBegin) return;
            waiting.RemoveAt(0);
            if (isLate)
            {
                Refuse(order);
                continue;
            }

            // Both values are stored first, because the new action can change them: a walk may end immediately and cause a jump, or wait
            // until the current jump or slide is over.
            var (carrying, wasCarried) = (present, IsCarried);
            present = order;
            order.Begin(from);
            if (ReferenceEquals(present, order) && (wasCarried || !IsCarried)) present = wasCarried ? carrying : null;
        }
    }

    private static void Refuse(IPlayerOrder order)
    {
        if (Liveness.IsAlive(order)) order.Refuse();
    }

    /// <summary>Saves all actions, and the progress of the running one.</summary>
    internal void GetState(IWriter writer)
    {
        writer.Write((byte)(waiting.Count + (present is null ? 0 : 1)));
        if (present is not null) Write(present, PlayerManager.Slide?.Progress ?? 0f);
        foreach (var (order, from, _) in waiting) Write(order, from);

        void Write(IPlayerOrder order, float from)
        {
            writer.Write(order.Identifier);
            writer.Write(from);
        }
    }

    internal void SetState(IReader reader)
    {
        Forget();
        // If the hero returns to the level through a gate or door, the time limit of the actions that were waiting when he left counts as
        // expired.
        var until = SceneManager.CurrentWay is Way.Gate or Way.Door ? float.NegativeInfinity : Time.Now + Patience;
        for (int count = reader.ReadByte(); count > 0; count--)
        {
            var (order, from) = (IdentifiableManager.Get<IPlayerOrder>(reader.ReadInt16()), reader.ReadSingle());
            if (order is not null) waiting.Add((order, from, until));
        }
    }

    internal void Forget()
    {
        (present, lastDoneInFrame) = (null, -2);
        waiting.Clear();
    }
}
