namespace Kestrin.Data;

/// <summary>
/// A message, known by its id, or a record inside messages, which has id 0. Both describe their bytes in
/// <see cref="Fields"/>, in the order in which they travel.
/// </summary>
public class Protocol
{
    /// <summary>Ids of messages that have a class, but that no receiver accepts.</summary>
    static readonly Packet[] NeverReceived =
    [
        Packet.UpdateOrbInfoReq,
        Packet.UpdateOrbInfoRes,
        Packet.PROTOCOL_AGENT_WEB_USER_UNREGIST_SYNC_REQUEST,
        Packet.PROTOCOL_WEB_AGENT_USER_UNREGIST_SYNC_RESPONSE,
        Packet.PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_REQ,
        Packet.PROTOCOL_TOOL_AGENT_USER_UNREGIST_SYNC_RES,
    ];

    static readonly Dictionary<Packet, Type> Classes = FindClasses();

    public readonly Packet Packet;

    public Protocol() { }

    protected Protocol(Packet packet) => Packet = packet;

    /// <summary>Writes or reads all fields.</summary>
    public virtual void Fields(Wire wire) { }

    /// <summary>Writes the id, unless it is 0, and the fields.</summary>
    public static void Serialize(Wire writer, Protocol? protocol)
    {
        ArgumentNullException.ThrowIfNull(protocol);
        var packet = protocol.Packet;
        if (packet != Packet.None)
            writer.UShort(ref packet);
        protocol.Fields(writer);
    }

    /// <summary>Reads a message by its id; an id without a message gives none, and nothing more is read.</summary>
    public static Protocol? DeserializeProtocol(Wire reader)
    {
        var packet = Packet.None;
        reader.UShort(ref packet);
        if (!Classes.TryGetValue(packet, out var type))
            return null;
        var message = (Protocol)Activator.CreateInstance(type)!;
        message.Fields(reader);
        return message;
    }

    /// <summary>Reads a record or an envelope, which have no id in front.</summary>
    public static T Deserialize<T>(Wire reader)
        where T : Protocol, new()
    {
        var record = new T();
        record.Fields(reader);
        return record;
    }

    /// <summary>Each message class bears the name of its id, but for two.</summary>
    static Dictionary<Packet, Type> FindClasses()
    {
        var classes = new Dictionary<Packet, Type>
        {
            [Packet.Empty] = typeof(EmptyProtocol),
            [Packet.PROTOCOL_AGENT_CHAT_NOTIFY_REQUEST] = typeof(PROTOCOL_AGENT_CHAT_NOTIFY_REQ),
        };
        var ids = Enum.GetValues<Packet>().ToDictionary(id => id.ToString());
        foreach (var type in typeof(Protocol).Assembly.GetTypes())
        {
            if (type.IsSubclassOf(typeof(Protocol)) && ids.TryGetValue(type.Name, out var id) && !NeverReceived.Contains(id))
                classes.Add(id, type);
        }
        return classes;
    }
}

/// <summary>
/// The field, or every field of the class, stays with whoever fills it: <see cref="Protocol.Fields"/> leaves it out on purpose.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class, Inherited = false)]
public sealed class NotSentAttribute : Attribute;
