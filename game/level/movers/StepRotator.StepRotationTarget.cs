using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

public partial class StepRotator
{
    /// <summary>One of the objects that turn, and how it stood when play began.</summary>
    public sealed class StepRotationTarget(Transform transform, Space space)
    {
        private readonly ControlledTransform? controlledTransform = transform.Get<ControlledTransform>();
        private readonly RigidBody? rigidBody = transform.Get<RigidBody>();
        private readonly Quaternion baseRotation = space == Space.Self ? transform.LocalRotation : transform.Rotation;

        /// <param name="force">After a load: puts a body there at once, instead of having it turn and push.</param>
        public void Apply(Quaternion rotation, Space space, bool force)
        {
            if (!transform.Exists() || (force && space == Space.World && transform.HasSavedRotation())) return;
            rotation *= baseRotation;
            if (space == Space.Self) rotation = transform.ParentTransformRotation(rotation);
            if (controlledTransform.Exists() && force) controlledTransform.WarpRotation(rotation);
            else if (controlledTransform.Exists()) controlledTransform.Rotation = rotation;
            else if (rigidBody.Exists() && !force) rigidBody.TurnTo(rotation);
            else transform.Rotation = rotation;
        }
    }
}
