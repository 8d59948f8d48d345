using System;

namespace Engine;

/// <summary>The present values of an animator's parameters. All kinds lie in the same four bytes.</summary>
internal sealed class ParameterValues
{
    private readonly int[] values;

    public ParameterValues(ControllerPlan plan)
    {
        values = new int[plan.Parameters.Length];
        for (var i = 0; i < values.Length; i++)
        {
            var parameter = plan.Parameters[i];
            values[i] = parameter.kind switch
            {
                ParameterKind.Float => BitConverter.SingleToInt32Bits((float)parameter.defaultValue),
                ParameterKind.Integer => (int)parameter.defaultValue,
                _ => parameter.defaultValue != 0.0 ? 1 : 0,
            };
        }
    }

    /// <summary>A whole number, or 0 and 1 for a bool or trigger.</summary>
    public ref int this[int index] => ref values[index];

    public float Float(int index) => BitConverter.Int32BitsToSingle(values[index]);
    public void SetFloat(int index, float value) => values[index] = BitConverter.SingleToInt32Bits(value);
}
