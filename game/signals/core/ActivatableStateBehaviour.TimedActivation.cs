/*
 * Carries one change of a receiver's look from the moment the receiver reacts to a signal until
 * the change is due. HandleEnabledChangedSafe builds the record with a due time of now plus the
 * delay and hands it to TriggerManager. ShouldActivate tells whether that time has come, and
 * Activate applies the change. Write and Read carry pending changes through a save and must keep
 * the same field order.
 */
using System;
using System.Globalization;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

public partial class ActivatableStateBehaviour
{
    /// <summary>A delayed change of a receiver's visible state.</summary>
    public readonly struct TimedActivation(ErrorLessStateBehaviour? sender, ActivatableStateBehaviour? receiver, bool enabled,
        Priority priority)
        : IComparable<TimedActivation>, IEquatable<TimedActivation>
    {
        public ErrorLessStateBehaviour? Sender { get; } = sender;
        public ActivatableStateBehaviour? Receiver { get; } = receiver;
        public bool Enabled { get; } = enabled;
        public Priority Priority { get; } = priority;

        public bool IsValid => Sender.Exists() && Receiver.Exists();

        /// <summary>Whether saves omit the change, because its receiver isn't saved or no longer exists.</summary>
        public bool IsReceiverIgnore => !Receiver.Exists() || Receiver.IgnoreIdentifier();

        /// <summary>
        /// With a delay of 0.5 at game time 10, the change is due at 10.5: a time of 10.4 gives
        /// false, 10.5 gives true.
        /// </summary>
        public bool ShouldActivate(float time) => time >= Priority.primaryNiceness;

        public void Activate()
        {
            // An earlier activation or SetState may already have brought the receiver to this
            // state. The handler isn't called again then.
            if (!Receiver.Exists() || Receiver.isAppearingEnabled == Enabled) return;
            // Set before the handler runs, so that code called from it already reads the new value
            // through AppearEnabled.
            Receiver.isAppearingEnabled = Enabled;
            Receiver.HandleAppearanceChanged(Sender, Enabled);
        }

        public void Write(IWriter writer)
        {
            writer.Write(Sender?.Identifier ?? (short)QuenbyCore.Identifiable.Identifier.Ignore);
            // Throws if the receiver is null, so records for which IsReceiverIgnore is true must
            // be left out beforehand.
            writer.Write(Receiver!.Identifier);
            writer.Write(Enabled);
            Priority.WriteWithTimeOffset(writer);
        }

        /// <summary>Reads the complete record, even if the sender or the receiver no longer exists.</summary>
        public static TimedActivation Read(IReader reader)
        {
            // The declarators run from left to right, so the sender's id is read first, as Write
            // stores it.
            short senderId = reader.ReadInt16(), receiverId = reader.ReadInt16();
            var sender = IdentifiableManager.Get<ErrorLessStateBehaviour>(senderId).OrNull();
            var receiver = IdentifiableManager.Get<ActivatableStateBehaviour>(receiverId).OrNull();
            if (sender is null) Log.ErrorNoContext("Cannot read sender with id {0}.", senderId);
            if (receiver is null) Log.ErrorNoContext("Cannot read receiver with id {0}", receiverId);
            var enabled = reader.ReadBoolean();
            return new TimedActivation(sender, receiver, enabled, Priority.ReadWithTimeOffset(reader));
        }

        /// <summary>
        /// Only the priorities count here, so a result of 0 doesn't mean that Equals returns true.
        /// </summary>
        public int CompareTo(TimedActivation other) => Priority.CompareDue(Priority, other.Priority);

        public bool Equals(TimedActivation other) =>
            ReferenceEquals(Sender, other.Sender) && ReferenceEquals(Receiver, other.Receiver) && Enabled == other.Enabled
                && Priority == other.Priority;

        public override bool Equals(object? other) => other is TimedActivation activation && Equals(activation);

        public override int GetHashCode() =>
            (Sender?.GetHashCode() ?? 0) ^ (Receiver?.GetHashCode() ?? 0) ^ Enabled.GetHashCode() ^ Priority.GetHashCode();

        public override string ToString() =>
            string.Format(CultureInfo.InvariantCulture, "{0}->{1} [{2}] ({3})", Sender, Receiver, Enabled, Priority);
    }
}
