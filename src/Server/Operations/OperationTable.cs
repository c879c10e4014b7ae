using System.Reflection;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server;

/// <summary>Marks a class whose static methods with a <see cref="Call"/> and a request each answer that request.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OperationsAttribute : Attribute;

/// <summary>Every request that a logged-in player can send, with the method that answers it.</summary>
public sealed class OperationTable
{
    readonly Dictionary<Packet, Operation> operations = [];

    public OperationTable()
    {
        var methods = typeof(OperationTable)
            .Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(OperationsAttribute)))
            .SelectMany(type =>
                type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            );
        foreach (var method in methods)
        {
            if (
                method.GetParameters() is not [{ ParameterType: var first }, { ParameterType: var request }]
                || first != typeof(Call)
                || !request.Name.EndsWith("Req")
            )
                continue;
            var operation = (Operation)
                Activator.CreateInstance(typeof(Operation<,>).MakeGenericType(request, method.ReturnType), method)!;
            operations.Add(operation.NewRequest().Packet, operation);
        }
    }

    public IReadOnlyCollection<Packet> Requests => operations.Keys;

    /// <summary>Lets a test see what becomes of a screen whose request is refused.</summary>
    public Func<Packet, bool> Refuses { get; set; } = _ => false;

    public Protocol? NewRequest(Packet packet) => operations.GetValueOrDefault(packet)?.NewRequest();

    /// <summary>
    /// Carries a request out. Its changes wait in the store for the commit; when it fails there are none. Every answer holds the
    /// message that the client expects, also a refusal.
    /// </summary>
    public (ResultCode Result, Protocol Answer) Answer(GameServer server, long userNo, Protocol request)
    {
        if (!operations.TryGetValue(request.Packet, out var operation))
        {
            Log.Warn($"{request.Packet} of {userNo}: there is no such operation");
            return (ResultCode.Fail, new EmptyRes());
        }
        try
        {
            Refusal.Unless(!Refuses(request.Packet), ResultCode.eSTAGE_ACCESS_DENIED);
            var answer = operation.Answer(new Call(server, server.Store.FindAccount(userNo)!), request);
            // What can't be stored fails here, as the operation's own fault.
            server.Store.FindChanges();
            return (ResultCode.Success, answer);
        }
        catch (Refusal refusal)
        {
            server.Store.UndoOperation();
            Log.Info($"{request.Packet} of {userNo} refused: {refusal.Code}");
            return (refusal.Code, refusal.Answer ?? operation.NewAnswer());
        }
        catch (Exception e)
        {
            server.Store.UndoOperation();
            Log.Error($"{request.Packet} of {userNo}", e);
            return (ResultCode.Fail, operation.NewAnswer());
        }
    }

    abstract class Operation
    {
        public abstract Protocol NewRequest();
        public abstract Protocol NewAnswer();
        public abstract Protocol Answer(Call call, Protocol request);
    }

    sealed class Operation<TRequest, TAnswer>(MethodInfo method) : Operation
        where TRequest : Protocol, new()
        where TAnswer : Protocol, new()
    {
        readonly Func<Call, TRequest, TAnswer> answer = method.CreateDelegate<Func<Call, TRequest, TAnswer>>();

        public override Protocol NewRequest() => new TRequest();

        public override Protocol NewAnswer() => new TAnswer();

        public override Protocol Answer(Call call, Protocol request) => answer(call, (TRequest)request);
    }
}
