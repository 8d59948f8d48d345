using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

public partial class StepRotator
{
    /// <summary>One of the rotated objects and its initial rotation.</summary>
    public sealed class StepRotationTarget(Transform transform, Space space)
    {
        private readonly ControlledTransform? controlledTransform = transform.Get<ControlledTransform>();
        private readonly RigidBody? rigidBody = transform.Get<RigidBody>();
        private readonly Quaternion baseRotation = space == Space.Self ? transform.LocalRotation : transform.Rotation;

        /// <param name="force">Whether to set the rotation of a body immediately, as after loading a save. Otherwise, the body moves to the
        /// new rotation and pushes other objects.</param>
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
