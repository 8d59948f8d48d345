using System;
using QuenbyCore.Identifiable;

/// <summary>Accesses an animator's parameters through enumeration values with the same names.</summary>
public sealed class AnimatorParameterWrapper<T> where T : struct, Enum
{
    private readonly ControlledAnimator controlledAnimator;
    private readonly int[] enumToHash;
    private readonly int offset;

    /// <summary>Logs an error for each enumeration value without a matching parameter.</summary>
    public AnimatorParameterWrapper(ControlledAnimator animator)
    {
        controlledAnimator = animator;
        var names = Enum.GetValues<T>();
        var numbers = Array.ConvertAll(names, ToNumber);
        Array.Sort(numbers, names);
        offset = -numbers[0];
        enumToHash = new int[numbers[^1] + offset + 1];
        for (var i = 0; i < names.Length; i++)
        {
            var hash = Engine.NameHash.Of(names[i].ToString());
            enumToHash[numbers[i] + offset] = hash;
            if (!animator.HasParameter(hash)) Log.ErrorNoContext("{0} does not have parameter {1} ({2})", animator, names[i], hash);
        }
    }

    public void SetBool(T name, bool value) => controlledAnimator.SetBool(ToHash(name), value);
    public bool GetBool(T name) => controlledAnimator.GetBool(ToHash(name));
    public void SetInt(T name, int value) => controlledAnimator.SetInteger(ToHash(name), value);
    public int GetInt(T name) => controlledAnimator.GetInteger(ToHash(name));
    public void SetTrigger(T name) => controlledAnimator.SetTrigger(ToHash(name));
    public void ResetTrigger(T name) => controlledAnimator.ResetTrigger(ToHash(name));
    public void SetFloat(T name, float value) => controlledAnimator.SetFloat(ToHash(name), value);
    public void SetFloat(T name, float value, float dampTime, float deltaTime) =>
        controlledAnimator.SetFloat(ToHash(name), value, dampTime, deltaTime);
    public float GetFloat(T name) => controlledAnimator.GetFloat(ToHash(name));

    public int ToHash(T name)
    {
        var number = ToNumber(name);
        if ((uint)(number + offset) < (uint)enumToHash.Length) return enumToHash[number + offset];
        Log.ErrorNoContext("Value {0} is not a valid parameter.", number);
        return 0;
    }

    // Avoids boxing, because this is called in every frame.
    private static int ToNumber(T name) => System.Runtime.CompilerServices.Unsafe.As<T, int>(ref name);
}
