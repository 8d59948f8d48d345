/*
 * Implements the operators of the language on finished values. Binary operators ask Combine for
 * the common type of both operands and then calculate in that type, or throw through Refuse if the
 * operator doesn't support it. The arms for bool, int and vectors read the stored fields directly,
 * so they rely on Combine returning such a type only if both operands hold it. The float arms use
 * SingleValue, which also converts an int. Equality is the exception: it answers false where other
 * operators throw.
 */
namespace QuenbyCore.PlayScript;

public readonly partial struct PlayScriptValue
{
    /// <summary>
    /// Both operands are evaluated before the call, so leaving out the right one when the left is
    /// false is up to the caller.
    /// </summary>
    public static PlayScriptValue LogicAnd(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Bool => new PlayScriptValue(left.booleanValue && right.booleanValue),
        _ => throw Refuse("&&", left, right),
    };

    /// <summary>
    /// Numbers don't count as truth values: 1 || 0 throws.
    /// </summary>
    public static PlayScriptValue LogicOr(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Bool => new PlayScriptValue(left.booleanValue || right.booleanValue),
        _ => throw Refuse("||", left, right),
    };

    /// <summary>
    /// Works on the bits of two ints, for example 6 | 3 = 7. Two bools are refused here, although
    /// Xor accepts them.
    /// </summary>
    public static PlayScriptValue BitwiseOr(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value | right.int32Value),
        _ => throw Refuse("|", left, right),
    };

    /// <summary>
    /// Keeps the bits set in both ints: 6 &amp; 3 = 2.
    /// </summary>
    public static PlayScriptValue BitwiseAnd(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value & right.int32Value),
        _ => throw Refuse("&", left, right),
    };

    /// <summary>
    /// For bools the result is true if exactly one operand is true. For ints the differing bits
    /// remain: 6 ^ 3 = 5.
    /// </summary>
    public static PlayScriptValue Xor(PlayScriptValue left, PlayScriptValue right) => PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value ^ right.int32Value),
        PlayScriptValueType.Bool => new PlayScriptValue(left.booleanValue ^ right.booleanValue),
        _ => throw Refuse("^", left, right),
    };

    /// <summary>
    /// C# uses only the lowest five bits of the shift count, so a large or negative count doesn't
    /// throw: 1 &lt;&lt; 33 is 2.
    /// </summary>
    public static PlayScriptValue BitShiftLeft(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value << right.int32Value),
        _ => throw Refuse("<<", left, right),
    };

    /// <summary>
    /// The sign is kept, because the left operand is a signed int: -8 &gt;&gt; 1 is -4. The count
    /// is limited to five bits as in BitShiftLeft.
    /// </summary>
    public static PlayScriptValue BitShiftRight(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value >> right.int32Value),
        _ => throw Refuse(">>", left, right),
    };

    /// <summary>
    /// Integer overflow wraps around, whatever the project's overflow setting is: 2147483647 + 1
    /// gives -2147483648. An int and a float are added as floats, so 1 + 2.5 is 3.5.
    /// </summary>
    public static PlayScriptValue Plus(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(unchecked(left.int32Value + right.int32Value)),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue + right.SingleValue),
        PlayScriptValueType.Vector2 => new PlayScriptValue(left.vector2Value + right.vector2Value),
        PlayScriptValueType.Vector3 => new PlayScriptValue(left.vector3Value + right.vector3Value),
        PlayScriptValueType.Vector4 => new PlayScriptValue(left.vector4Value + right.vector4Value),
        _ => throw Refuse("+", left, right),
    };

    /// <summary>
    /// Vectors are subtracted component by component. Integers wrap around as in Plus.
    /// </summary>
    public static PlayScriptValue Minus(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(unchecked(left.int32Value - right.int32Value)),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue - right.SingleValue),
        PlayScriptValueType.Vector2 => new PlayScriptValue(left.vector2Value - right.vector2Value),
        PlayScriptValueType.Vector3 => new PlayScriptValue(left.vector3Value - right.vector3Value),
        PlayScriptValueType.Vector4 => new PlayScriptValue(left.vector4Value - right.vector4Value),
        _ => throw Refuse("-", left, right),
    };

    public static PlayScriptValue Multiply(PlayScriptValue left, PlayScriptValue right)
    {
        // A vector with a number has to be handled before Combine, since the switch below has no
        // arm for vectors. Both orders give the same result: 2 * Vector2(1, 3) and Vector2(1, 3) *
        // 2 are (2, 6).
        if (PlayScriptValueTypeUtility.IsVector(left) && PlayScriptValueTypeUtility.IsScalar(right)) return left.Scale(right.SingleValue);
        if (PlayScriptValueTypeUtility.IsScalar(left) && PlayScriptValueTypeUtility.IsVector(right)) return right.Scale(left.SingleValue);
        // Two vectors end up here and are refused. An integer product keeps only its lowest 32
        // bits: 65536 * 65536 gives 0.
        return PlayScriptValueTypeUtility.Combine(left, right) switch
        {
            PlayScriptValueType.Int => new PlayScriptValue(unchecked(left.int32Value * right.int32Value)),
            PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue * right.SingleValue),
            _ => throw Refuse("*", left, right),
        };
    }

    /// <summary>The result is always a float, even for integers.</summary>
    public static PlayScriptValue Divide(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.IsScalar(PlayScriptValueTypeUtility.Combine(left, right))
            ? new PlayScriptValue(left.SingleValue / right.SingleValue)
            : throw Refuse("/", left, right);

    /// <summary>Divides two numbers and rounds towards zero. Returns 0 for a division by zero.</summary>
    public static PlayScriptValue IntegerDivide(PlayScriptValue left, PlayScriptValue right)
    {
        // Refuses vectors before the casts below, which are meant for numbers.
        if (!PlayScriptValueTypeUtility.IsScalar(PlayScriptValueTypeUtility.Combine(left, right))) throw Refuse("//", left, right);
        // The operands become ints before the division, not the quotient afterwards. A fractional
        // divisor that is cast to 0 therefore gives the result 0.
        int number = left.GetCastInt32Value, divisor = right.GetCastInt32Value;
        // Handled separately, because dividing the smallest integer by -1 throws an exception.
        return new PlayScriptValue(divisor switch { 0 => 0, -1 => unchecked(-number), _ => number / divisor });
    }

    /// <summary>Returns the remainder with the sign of the left operand. If the right operand is 0, returns the left operand.</summary>
    public static PlayScriptValue Modulo(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(right.int32Value switch
        {
            0 => left.int32Value,
            -1 => 0,
            var divisor => left.int32Value % divisor
        }),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue % right.SingleValue),
        _ => throw Refuse("%", left, right),
    };

    /// <summary>
    /// Two ints are compared exactly, but an int and a float are compared as floats, which can't
    /// tell all large integers apart: 16777216 &lt; 16777217 is true for ints and false if one of
    /// them is a float.
    /// </summary>
    public static PlayScriptValue LessThan(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value < right.int32Value),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue < right.SingleValue),
        _ => throw Refuse("<", left, right),
    };

    /// <summary>
    /// Can't be replaced by the negation of GreaterThan: if an operand is NaN, for example from 0 /
    /// 0, both are false.
    /// </summary>
    public static PlayScriptValue LessThanEquals(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value <= right.int32Value),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue <= right.SingleValue),
        _ => throw Refuse("<=", left, right),
    };

    /// <summary>
    /// Bools and vectors have no order and are refused, although they can be tested for equality.
    /// </summary>
    public static PlayScriptValue GreaterThan(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value > right.int32Value),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue > right.SingleValue),
        _ => throw Refuse(">", left, right),
    };

    /// <summary>
    /// A mixed pair is compared as floats, so 2 &gt;= 2.0 is true.
    /// </summary>
    public static PlayScriptValue GreaterThanEquals(PlayScriptValue left, PlayScriptValue right) =>
        PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(left.int32Value >= right.int32Value),
        PlayScriptValueType.Float => new PlayScriptValue(left.SingleValue >= right.SingleValue),
        _ => throw Refuse(">=", left, right),
    };

    /// <summary>Compares two values. Values of incompatible types are unequal.</summary>
    public static PlayScriptValue Equals(PlayScriptValue left, PlayScriptValue right) => new(AreEqual(left, right));

    /// <summary>
    /// Values of incompatible types give true instead of an exception. NaN also differs from
    /// itself.
    /// </summary>
    public static PlayScriptValue NotEquals(PlayScriptValue left, PlayScriptValue right) => new(!AreEqual(left, right));

    /// <summary>Returns whether two values have the same type and are equal: 1 differs from 1.0.</summary>
    public static bool StrictEquals(PlayScriptValue left, PlayScriptValue right) => left.type == right.type && AreEqual(left, right);

    /// <summary>
    /// The sign operator with one operand, which accepts only numbers. The smallest int has no
    /// positive counterpart and stays -2147483648.
    /// </summary>
    public static PlayScriptValue Minus(PlayScriptValue value) => value.type switch
    {
        PlayScriptValueType.Int => new PlayScriptValue(unchecked(-value.int32Value)),
        PlayScriptValueType.Float => new PlayScriptValue(-value.singleValue),
        _ => throw new PlayScriptValueInvalidOperationException("-", value),
    };

    /// <summary>
    /// Accepts only a bool; a number isn't converted, so !0 throws.
    /// </summary>
    public static PlayScriptValue Not(PlayScriptValue value) => value.type switch
    {
        PlayScriptValueType.Bool => new PlayScriptValue(!value.booleanValue),
        _ => throw new PlayScriptValueInvalidOperationException("!", value),
    };

    /// <summary>
    /// Shared by Equals, NotEquals and StrictEquals. Floats are compared without a tolerance, and
    /// an int equals a float of the same value: 1 and 1.0 are equal here, and only the type check
    /// in StrictEquals separates them.
    /// </summary>
    private static bool AreEqual(PlayScriptValue left, PlayScriptValue right) => PlayScriptValueTypeUtility.Combine(left, right) switch
    {
        PlayScriptValueType.Bool => left.booleanValue == right.booleanValue,
        PlayScriptValueType.Int => left.int32Value == right.int32Value,
        PlayScriptValueType.Float => left.SingleValue == right.SingleValue,
        PlayScriptValueType.Vector2 => left.vector2Value == right.vector2Value,
        PlayScriptValueType.Vector3 => left.vector3Value == right.vector3Value,
        PlayScriptValueType.Vector4 => left.vector4Value == right.vector4Value,
        _ => false,
    };

    /// <summary>
    /// The last arm treats every other type as Vector4, so the caller must make sure that this
    /// value is a vector, as Multiply does.
    /// </summary>
    private PlayScriptValue Scale(float factor) => type switch
    {
        PlayScriptValueType.Vector2 => new PlayScriptValue(vector2Value * factor),
        PlayScriptValueType.Vector3 => new PlayScriptValue(vector3Value * factor),
        _ => new PlayScriptValue(vector4Value * factor),
    };

    /// <summary>
    /// Returns the exception instead of throwing it, so that "throw Refuse(...)" can be an arm of a
    /// switch expression. The symbol is the operator as written in the source text.
    /// </summary>
    private static PlayScriptValueInvalidOperationException Refuse(string symbol, PlayScriptValue left, PlayScriptValue right) =>
        new(symbol, left, right);
}
