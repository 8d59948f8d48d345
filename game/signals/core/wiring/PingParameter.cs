/*
 * Carries one value with a ping: parameterType selects which value field counts, and the other
 * value fields are ignored when the parameter is written or printed. Write stores the type and
 * then only the selected value; Read takes them back in the same order and leaves the receiver
 * null. A new type needs a case in Write, Read and ToString, and the first two must agree on the
 * size of the value, or everything read after it is shifted.
 */
using System;
using System.Globalization;
using QuenbyCore.State;

/// <summary>A ping's value and receiver.</summary>
[Serializable]
public sealed class PingParameter
{
    /// <summary>
    /// Stays null after Read and after the bool constructor, so the receiver has to be set
    /// separately.
    /// </summary>
    public PingableStateBehaviour? pingableTarget;
    /// <summary>
    /// Must match the field that holds the value: with Int here and the value in floatParameter,
    /// Write stores intParameter and the float is lost.
    /// </summary>
    public PingParameterType parameterType;
    public bool boolParameter;
    public PlayDirection playDirectionParameter;
    public int intParameter;
    public PlayControls playControlsParameter;
    public float floatParameter;
    public VariableModification variableModificationParameter;
    /// <summary>
    /// Independent of boolParameter: the type BoolExtra1 selects this field, and BoolExtra2 selects
    /// the next one.
    /// </summary>
    public bool boolParameterExtra1;
    public bool boolParameterExtra2;

    /// <summary>
    /// Leaves the type at None, the zero value of the enum, so the ping carries no value. Read
    /// starts from this state and fills in one field.
    /// </summary>
    public PingParameter()
    {
    }

    public PingParameter(bool parameter)
    {
        parameterType = PingParameterType.Bool;
        boolParameter = parameter;
    }

    /// <summary>
    /// Stores the arguments as given, without comparing the type with the values.
    /// </summary>
    public PingParameter(
        PingableStateBehaviour? pingableTarget, PingParameterType parameterType, bool boolParameter, PlayDirection playDirectionParameter,
        int intParameter,
        PlayControls playControlsParameter, float floatParameter, VariableModification variableModificationParameter,
            bool boolParameterExtra1, bool boolParameterExtra2)
    {
        this.pingableTarget = pingableTarget;
        this.parameterType = parameterType;
        this.boolParameter = boolParameter;
        this.playDirectionParameter = playDirectionParameter;
        this.intParameter = intParameter;
        this.playControlsParameter = playControlsParameter;
        this.floatParameter = floatParameter;
        this.variableModificationParameter = variableModificationParameter;
        this.boolParameterExtra1 = boolParameterExtra1;
        this.boolParameterExtra2 = boolParameterExtra2;
    }

    /// <summary>
    /// The copy is shallow: its type and values can change independently, but both objects refer to
    /// the same receiver.
    /// </summary>
    public PingParameter Clone() => (PingParameter)MemberwiseClone();

    public void Write(IWriter writer) => Write(this, writer);

    /// <summary>Writes the type and the value of the parameter, but not the receiver, which is saved together with the ping.</summary>
    public static void Write(PingParameter pingParameter, IWriter writer)
    {
        // The type goes first because Read needs it to know what follows. An Int ping of 5 is
        // written as the byte 3, then the integer 5.
        writer.Write((byte)pingParameter.parameterType);
        switch (pingParameter.parameterType)
        {
            // These types have no value, so nothing follows the type byte.
            case PingParameterType.None or PingParameterType.Reset:
                break;
            case PingParameterType.Bool:
                writer.Write(pingParameter.boolParameter);
                break;
            case PingParameterType.PlayDirection:
                // Enum values are stored in one byte, so their numbers must stay within 0 to 255,
                // and Read must read a byte too.
                writer.Write((byte)pingParameter.playDirectionParameter);
                break;
            case PingParameterType.Int:
                writer.Write(pingParameter.intParameter);
                break;
            case PingParameterType.PlayControls:
                writer.Write((byte)pingParameter.playControlsParameter);
                break;
            case PingParameterType.Float:
                writer.Write(pingParameter.floatParameter);
                break;
            case PingParameterType.VariableModification:
                writer.Write((byte)pingParameter.variableModificationParameter);
                break;
            case PingParameterType.BoolExtra1:
                writer.Write(pingParameter.boolParameterExtra1);
                break;
            case PingParameterType.BoolExtra2:
                writer.Write(pingParameter.boolParameterExtra2);
                break;
            default:
                // The type byte is already written at this point. Read also takes no value for an
                // unknown type, so both sides stay aligned.
                Log.ErrorNoContext("Can't write pingparameter type {0}", pingParameter.parameterType);
                break;
        }
    }

    public static PingParameter Read(IReader reader)
    {
        // The cast accepts any byte. A number that the enum doesn't define ends up in the default
        // case below.
        var read = new PingParameter { parameterType = (PingParameterType)reader.ReadByte() };
        switch (read.parameterType)
        {
            case PingParameterType.None or PingParameterType.Reset:
                break;
            case PingParameterType.Bool:
                read.boolParameter = reader.ReadBoolean();
                break;
            case PingParameterType.PlayDirection:
                read.playDirectionParameter = (PlayDirection)reader.ReadByte();
                break;
            case PingParameterType.Int:
                read.intParameter = reader.ReadInt32();
                break;
            case PingParameterType.PlayControls:
                read.playControlsParameter = (PlayControls)reader.ReadByte();
                break;
            case PingParameterType.Float:
                read.floatParameter = reader.ReadSingle();
                break;
            case PingParameterType.VariableModification:
                read.variableModificationParameter = (VariableModification)reader.ReadByte();
                break;
            case PingParameterType.BoolExtra1:
                read.boolParameterExtra1 = reader.ReadBoolean();
                break;
            case PingParameterType.BoolExtra2:
                read.boolParameterExtra2 = reader.ReadBoolean();
                break;
            default:
                // The caller still gets an object, which keeps the unknown type and has default
                // values.
                Log.ErrorNoContext("Unable to read pingparameter of type {0}", read.parameterType);
                break;
        }

        return read;
    }

    /// <summary>
    /// Numbers use the invariant culture, so 1.5 has the same text under every system language.
    /// </summary>
    public override string ToString() => parameterType switch
    {
        PingParameterType.None => "None",
        PingParameterType.Reset => "Reset",
        PingParameterType.Bool => boolParameter.ToString(),
        PingParameterType.PlayDirection => playDirectionParameter.ToString(),
        PingParameterType.Int => intParameter.ToString(CultureInfo.InvariantCulture),
        PingParameterType.PlayControls => playControlsParameter.ToString(),
        PingParameterType.Float => floatParameter.ToString(CultureInfo.InvariantCulture),
        PingParameterType.VariableModification => variableModificationParameter.ToString(),
        PingParameterType.BoolExtra1 => boolParameterExtra1.ToString(),
        PingParameterType.BoolExtra2 => boolParameterExtra2.ToString(),
        _ => "Unknown",
    };
}
