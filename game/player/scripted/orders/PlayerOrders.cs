using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// Sees to it that what the level's signals tell the hero to do is done as soon as he can, or that whoever told him hears that it won't
/// be. Until then he ends what he is doing, and begins nothing of his own.
/// </summary>
public sealed class PlayerOrders : Component
{
    /// <summary>Seconds from when he is told, whatever he does meanwhile. Every blow, dart and landing is over by then; later it would pull
    /// him out of something else.</summary>
    private const float Patience = 2f;

    private readonly List<(IPlayerOrder Order, float From, float Until)> waiting = [];

    /// <summary>What carries him now. A walk is not among it: <see cref="PlayerAutoMove"/> remembers its own.</summary>
    private IPlayerOrder? present;

    private int lastDoneInFrame = -2;

    /// <summary>Whoever has sent him on a leap may have more to say when he lands.</summary>
    public bool IsWaiting => waiting.Count > 0 || Time.FrameCount <= lastDoneInFrame + 1;

    /// <summary>Nobody has told him anything that isn't done.</summary>
    internal bool IsEmpty => present is null && waiting.Count == 0;

    private static bool IsCarried => PlayerManager.State.IsAny(PlayerState.Jumping | PlayerState.Sliding);

    /// <summary>Whoever tells him twice before it is done means it once.</summary>
    public void Give(IPlayerOrder order)
    {
        if (ReferenceEquals(order, present)) return;
        for (var i = waiting.Count - 1; i >= 0; i--)
            if (ReferenceEquals(waiting[i].Order, order)) waiting.RemoveAt(i);
        waiting.Add((order, 0f, Time.Now + Patience));
        Obey();
    }

    /// <summary>Whoever gave it says so before he tells others, who may send him on.</summary>
    public void Done(IPlayerOrder order)
    {
        if (!ReferenceEquals(order, present)) return;
        present = null;
        lastDoneInFrame = Time.FrameCount;
    }

    protected override void OnPhysicsStep()
    {
        // The level is set back to what was saved, orders included.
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

            // A walk may be over at once, and whoever hears of it sends him on a leap; or it waits for the end of what carries him.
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

    /// <summary>Of what is under way, a save also keeps how far he has come.</summary>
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
        // He left in its midst and comes back by a door: then it is too late.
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
