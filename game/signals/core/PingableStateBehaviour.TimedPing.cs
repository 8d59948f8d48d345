using System;
using System.Globalization;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public partial class PingableStateBehaviour
{
    /// <summary>A ping that waits until it is due.</summary>
    public readonly struct TimedPing(ErrorLessStateBehaviour? sender, PingableStateBehaviour? receiver, PingParameter? parameter,
        Priority priority)
        : IComparable<TimedPing>, IEquatable<TimedPing>
    {
        private readonly PingParameter? parameter = parameter;
        private readonly PingableStateBehaviour? receiver = receiver;

        public ErrorLessStateBehaviour? Sender { get; } = sender;
        public PingableStateBehaviour? Receiver =>
            Sleeper == 0 ? receiver : IdentifiableManager.Get<PingableStateBehaviour>(Sleeper).OrNull();
        public Priority Priority { get; } = priority;

        public bool IsValid => (Sleeper != 0 || receiver.Exists()) && parameter is not null;

        /// <summary>True when saves pass the receiver over, and with it this ping.</summary>
        public bool IsReceiverIgnore => Sleeper == 0 && (!receiver.Exists() || receiver.IgnoreIdentifier());

        /// <summary>The number of a receiver that still slept when the ping was loaded: it wakes before the ping is due.</summary>
        private short Sleeper { get; init; }

        public bool ShouldBePinged(float time) => time >= Priority.primaryNiceness;

        /// <summary>Delivers it. A receiver that cannot be invoked misses it.</summary>
        public void Ping()
        {
            if (IsValid && Receiver is { CanBeInvoked: true } awake) awake.AppearPinged(Sender, parameter!);
        }

        public void Write(IWriter writer)
        {
            // Without a sender there is none to find again, which a ping does not mind.
            writer.Write(Sender?.Identifier ?? (short)QuenbyCore.Identifiable.Identifier.Ignore);
            writer.Write(Sleeper != 0 ? Sleeper : receiver!.Identifier);
            PingParameter.Write(parameter!, writer);
            Priority.WriteWithTimeOffset(writer);
        }

        /// <summary>Reads the whole record, also when whom it names has gone.</summary>
        public static TimedPing Read(IReader reader)
        {
            var sender = IdentifiableManager.Get<ErrorLessStateBehaviour>(reader.ReadInt16()).OrNull();
            var receiverId = reader.ReadInt16();
            var receiver = IdentifiableManager.Get<PingableStateBehaviour>(receiverId).OrNull();
            var sleeps = receiver is null && SaveManager.HasInstance && SaveManager.Instance.IsAsleep(receiverId);
            if (receiver is null && !sleeps) Log.ErrorNoContext("Could not get Timed Ping Receiver. ID: {0}", receiverId);
            var parameter = PingParameter.Read(reader);
            var priority = Priority.ReadWithTimeOffset(reader);
            return new TimedPing(sender, receiver, parameter, priority) { Sleeper = sleeps ? receiverId : (short)0 };
        }

        public int CompareTo(TimedPing other) => Priority.CompareDue(Priority, other.Priority);

        public bool Equals(TimedPing other) =>
            ReferenceEquals(Sender, other.Sender) && ReferenceEquals(Receiver, other.Receiver)
                && ReferenceEquals(parameter, other.parameter) && Priority == other.Priority;

        public override bool Equals(object? other) => other is TimedPing ping && Equals(ping);

        public override int GetHashCode() =>
            (Sender?.GetHashCode() ?? 0) ^ (Receiver?.GetHashCode() ?? 0) ^ (parameter?.GetHashCode() ?? 0) ^ Priority.GetHashCode();

        public override string ToString() =>
            string.Format(CultureInfo.InvariantCulture, "{0}->{1} [{2}] ({3})", Sender, Receiver, parameter, Priority);
    }
}
