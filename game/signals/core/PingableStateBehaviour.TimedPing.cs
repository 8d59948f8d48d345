using System;
using System.Globalization;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public partial class PingableStateBehaviour
{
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

        public bool HasValue => parameter is { parameterType: not PingParameterType.None };
        public bool IsValid => (Sleeper != 0 || receiver.Exists()) && parameter is not null;

        /// <summary>Whether the ping is omitted from saves, because its receiver isn't saved or no longer exists.</summary>
        public bool IsReceiverIgnore => Sleeper == 0 && (!receiver.Exists() || receiver.IgnoreIdentifier());

        /// <summary>
        /// Identifier of a receiver that was still inactive when the ping was loaded, or 0. Looked up again when the ping is due.
        /// </summary>
        private short Sleeper { get; init; }

        public bool ShouldBePinged(float time) => time >= Priority.primaryNiceness;

        /// <summary>Delivers the ping, unless the receiver can't react at the moment.</summary>
        public void Ping()
        {
            if (IsValid && Receiver is { CanBeInvoked: true } awake) awake.AppearPinged(Sender, parameter!);
        }

        public void Write(IWriter writer)
        {
            // Pings don't need a sender. If there is none, a placeholder is saved.
            writer.Write(Sender?.Identifier ?? (short)QuenbyCore.Identifiable.Identifier.Ignore);
            writer.Write(Sleeper != 0 ? Sleeper : receiver!.Identifier);
            PingParameter.Write(parameter!, writer);
            Priority.WriteWithTimeOffset(writer);
        }

        /// <summary>Reads the complete record, even if the sender or the receiver no longer exists.</summary>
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
