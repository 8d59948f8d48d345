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

        public ErrorLessStateBehaviour? Sender { get; } = sender;
        public PingableStateBehaviour? Receiver { get; } = receiver;
        public Priority Priority { get; } = priority;

        public bool IsValid => Receiver.Exists() && parameter is not null;

        /// <summary>True when saves pass the receiver over, and with it this ping.</summary>
        public bool IsReceiverIgnore => !Receiver.Exists() || Receiver.IgnoreIdentifier();

        public bool ShouldBePinged(float time) => time >= Priority.primaryNiceness;

        /// <summary>Delivers it. A receiver that cannot be invoked misses it.</summary>
        public void Ping()
        {
            if (IsValid && Receiver!.CanBeInvoked) Receiver.AppearPinged(Sender, parameter!);
        }

        public void Write(IWriter writer)
        {
            // Without a sender there is none to find again, which a ping does not mind.
            writer.Write(Sender?.Identifier ?? (short)QuenbyCore.Identifiable.Identifier.Ignore);
            writer.Write(Receiver!.Identifier);
            PingParameter.Write(parameter!, writer);
            Priority.WriteWithTimeOffset(writer);
        }

        /// <summary>Reads the whole record, also when whom it names has gone.</summary>
        public static TimedPing Read(IReader reader)
        {
            var sender = IdentifiableManager.Get<ErrorLessStateBehaviour>(reader.ReadInt16()).OrNull();
            var receiverId = reader.ReadInt16();
            var receiver = IdentifiableManager.Get<PingableStateBehaviour>(receiverId).OrNull();
            if (receiver is null) Log.ErrorNoContext("Could not get Timed Ping Receiver. ID: {0}", receiverId);
            var parameter = PingParameter.Read(reader);
            return new TimedPing(sender, receiver, parameter, Priority.ReadWithTimeOffset(reader));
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
