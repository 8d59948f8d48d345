using System;

/// <summary>Actions and conditions of the hero, which can be combined. Saves store the numeric values.</summary>
[Flags]
public enum PlayerState
{
    None = 0,
    Walking = 1,
    Jumping = 2,
    Carrying = 8,
    AutoWalking = 16,
    Attacking = 32,
    KnockedBack = 64,
    Waiting = 128,
    Interacting = 256,
    Dodging = 512,
    Sliding = 1024,
    Dying = 2048,
    Pushed = 4096,
    BezierWalking = 8192,
    All = -1,
}
